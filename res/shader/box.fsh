// Put in front of "picture.fsh" where boxes are drawn among pictures and letters: rounded rectangles with all that belongs
// to them in one pass. Colours are premultiplied by their alpha.
flat in vec2 v_half;   // half its size
flat in vec4 v_shape;  // radius, border, place of the inner line, spread of the shadow
flat in vec2 v_shift;  // of the shadow
flat in vec4 v_top;
flat in vec4 v_bottom;
flat in vec4 v_border;
flat in vec4 v_inset;
flat in vec4 v_shadow;
flat in float v_cover;  // 0 for light

// How far outside the rounded rectangle a point lies.
float outside(vec2 at, vec2 size, float radius) {
    vec2 q = abs(at) - size + radius;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - radius;
}

vec4 over(vec4 above, vec4 below) { return above + below * (1.0 - above.a); }

// `at` is counted from the middle of the box, in its own points; a pixel has that many of them.
vec4 paintBox(vec2 at, float pixel) {
    float away = outside(at, v_half, v_shape.x);
    vec4 paint = mix(v_bottom, v_top, clamp(0.5 + at.y / (2.0 * v_half.y), 0.0, 1.0));

    float line = outside(at, v_half - v_shape.z, max(v_shape.x - v_shape.z * 0.35, 0.0));
    paint = over(v_inset * (clamp(0.5 - line / pixel, 0.0, 1.0) - clamp(0.5 - (line + 1.0) / pixel, 0.0, 1.0)), paint);
    paint = over(v_border * clamp(0.5 + (away + v_shape.y) / pixel, 0.0, 1.0), paint);
    paint *= clamp(0.5 - away / pixel, 0.0, 1.0);

    float fade = outside(at - v_shift, v_half, v_shape.x);
    paint = over(paint, v_shadow * (1.0 - smoothstep(-v_shape.w, v_shape.w, fade)));
    return vec4(paint.rgb, paint.a * v_cover);
}
