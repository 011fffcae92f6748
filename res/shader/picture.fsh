// Put in front of every program. Colours are premultiplied by their alpha.
in vec2 v_point;  // on the design surface
in vec3 v_spot;   // in the texture, and its page; below 0: in a box
in vec4 v_tint;
out vec4 color;

#ifdef OWN
uniform sampler2D u_texture;  // one picture, whole
vec4 paint() { return texture(u_texture, v_spot.xy) * v_tint; }
#else
uniform sampler2DArray u_pages;
vec4 paint() {
#ifdef BOXES
    float pixel = max(length(vec2(dFdx(v_spot.x), dFdy(v_spot.x))), 1e-4);
    if (v_spot.z < 0.0) return paintBox(v_spot.xy, pixel);
#endif
    return texture(u_pages, v_spot) * v_tint;
}
#endif
