// Put in front of every program that draws boxes.
uniform vec4 u_view;  // from points to the target: scale and shift
layout(location = 0) in vec3 a_place;
layout(location = 1) in vec4 a_at;
layout(location = 2) in vec4 a_shape;
layout(location = 3) in vec2 a_shift;
layout(location = 4) in vec4 a_top;
layout(location = 5) in vec4 a_bottom;
layout(location = 6) in vec4 a_border;
layout(location = 7) in vec4 a_inset;
layout(location = 8) in vec4 a_shadow;
out vec2 v_point;
out vec2 v_at;
flat out vec2 v_half;
flat out vec4 v_shape;
flat out vec2 v_shift;
flat out vec4 v_top;
flat out vec4 v_bottom;
flat out vec4 v_border;
flat out vec4 v_inset;
flat out vec4 v_shadow;

void place() {
    v_point = a_place.xy / a_place.z;
    v_at = a_at.xy;
    v_half = a_at.zw;
    v_shape = a_shape;
    v_shift = a_shift;
    v_top = a_top;
    v_bottom = a_bottom;
    v_border = a_border;
    v_inset = a_inset;
    v_shadow = a_shadow;
    gl_Position = vec4(a_place.xy * u_view.xy + a_place.z * u_view.zw, 0.0, a_place.z);
}
