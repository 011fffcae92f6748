// Put in front of every program that draws boxes: rounded rectangles with all that belongs to them in one pass. Colours
// are premultiplied by their alpha.
in vec2 v_point;          // on the design surface
in vec2 v_at;             // from the middle of the box, in its own points
flat in vec2 v_half;      // half its size
flat in vec4 v_shape;     // radius, border, place of the inner line, spread of the shadow
flat in vec2 v_shift;     // of the shadow
flat in vec4 v_top;
flat in vec4 v_bottom;
flat in vec4 v_border;
flat in vec4 v_inset;
flat in vec4 v_shadow;
out vec4 color;

// How far outside the rounded rectangle a point lies.
float outside(vec2 at, vec2 size, float radius) {
    vec2 q = abs(at) - size + radius;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}

vec4 over(vec4 above, vec4 below) { return above + below * (1.0 - above.a); }

vec4 paint() {
    float pixel = max(length(vec2(dFdx(v_at.x), dFdy(v_at.x))), 1e-4);
    float away = outside(v_at, v_half, v_shape.x);
    vec4 paint = mix(v_bottom, v_top, clamp(0.5 + v_at.y / (2.0 * v_half.y), 0.0, 1.0));

    float line = outside(v_at, v_half - v_shape.z, max(v_shape.x - v_shape.z * 0.35, 0.0));
    paint = over(v_inset * (clamp(0.5 - line / pixel, 0.0, 1.0) - clamp(0.5 - (line + 1.0) / pixel, 0.0, 1.0)), paint);
    paint = over(v_border * clamp(0.5 + (away + v_shape.y) / pixel, 0.0, 1.0), paint);
    paint *= clamp(0.5 - away / pixel, 0.0, 1.0);

    float fade = outside(v_at - v_shift, v_half, v_shape.x);
    return over(paint, v_shadow * (1.0 - smoothstep(-v_shape.w, v_shape.w, fade)));
}
