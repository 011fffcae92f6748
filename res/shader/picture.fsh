// Put in front of every program that draws pictures and letters. Colours are premultiplied by their alpha.
in vec2 v_point;  // on the design surface
in vec3 v_spot;   // in the texture, and its page
in vec4 v_tint;
out vec4 color;

#ifdef OWN
uniform sampler2D u_texture;  // one picture, whole
vec4 paint() { return texture(u_texture, v_spot.xy) * v_tint; }
#else
uniform sampler2DArray u_pages;
vec4 paint() { return texture(u_pages, v_spot) * v_tint; }
#endif
