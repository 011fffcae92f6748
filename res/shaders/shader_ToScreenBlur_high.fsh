// A snapshot of the screen, blurred and darkened but for a clear disc. The finer one: 25 samples a pixel.
uniform vec2 u_qtr_center;  // of the disc; places and radii come in 2000ths
uniform vec2 u_qtr_vec2_1;  // radius where the blur is full, radius up to which all is clear
uniform vec2 u_qtr_vec2_2;  // one point of the snapshot
uniform vec2 u_qtr_vec2_3;  // how far the blur reaches, how much it darkens

const int reach = 2;

vec4 blurred() {
    vec2 way = u_qtr_vec2_2 * u_qtr_vec2_3.x;
    vec4 sum = vec4(0.0);
    float whole = 0.0;
    for (int y = -reach; y <= reach; ++y)
        for (int x = -reach; x <= reach; ++x) {
            float weight = exp(-float(x * x + y * y) / 4.0);
            sum += texture(u_texture, v_spot.xy + vec2(x, y) * way) * weight;
            whole += weight;
        }
    return sum / whole;
}

void main() {
    float away = distance(v_point * 0.0005, u_qtr_center);
    float effect = smoothstep(u_qtr_vec2_1.y, max(u_qtr_vec2_1.x, u_qtr_vec2_1.y + 1e-5), away);
    vec4 dim = blurred();
    dim.rgb *= 1.0 - u_qtr_vec2_3.y;
    color = mix(texture(u_texture, v_spot.xy), dim, effect) * v_tint;
}
