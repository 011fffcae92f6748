// Water: the picture sways, and two masks that drift against each other make light glitter on it. Everything comes round
// in 100 seconds, when the time begins anew.
uniform sampler2D u_texture1;
uniform sampler2D u_texture2;
uniform float u_time;
uniform vec3 u_lightColor;

const float turn = 6.2831853 / 100.0;

// Mirrored at its edges, so that a drifting mask has no seam.
float mask(sampler2D from, vec2 at) { return texture(from, 1.0 - abs(1.0 - 2.0 * fract(at * 0.5))).r; }

void main() {
    vec2 at = v_spot.xy;
    vec2 sway = vec2(sin(turn * 22.0 * u_time + at.y * 38.0), cos(turn * 17.0 * u_time + at.x * 31.0)) * 0.004;
    vec4 water = texture(u_texture, clamp(at + sway, 0.0, 1.0));
    float glitter = mask(u_texture1, at * 3.0 + vec2(0.06, 0.02) * u_time) * mask(u_texture2, at * 2.0 - vec2(0.04, 0.06) * u_time);
    color = (water + vec4(u_lightColor * glitter * water.a, 0.0)) * v_tint;
}
