// Put in front of every program.
uniform vec4 u_view;  // from points to the target: scale and shift
layout(location = 0) in vec3 a_place;
layout(location = 1) in vec3 a_spot;
layout(location = 2) in vec4 a_tint;
out vec2 v_point;
out vec3 v_spot;
out vec4 v_tint;

void place() {
    v_point = a_place.xy / a_place.z;
    v_spot = a_spot;
    v_tint = a_tint;
#ifdef BOXES
    if (a_spot.z < 0.0) readBox(int(-0.5 - a_spot.z));
#endif
    gl_Position = vec4(a_place.xy * u_view.xy + a_place.z * u_view.zw, 0.0, a_place.z);
}
