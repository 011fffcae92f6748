// Put in front of "picture.vsh" where boxes are drawn among pictures and letters.
layout(std140) uniform Boxes { uvec4 boxes[4 * 256]; };  // four for each
flat out vec2 v_half;   // half its size
flat out vec4 v_shape;  // radius, border, place of the inner line, spread of the shadow
flat out vec2 v_shift;  // of the shadow
flat out vec4 v_top;
flat out vec4 v_bottom;
flat out vec4 v_border;
flat out vec4 v_inset;
flat out vec4 v_shadow;
flat out float v_cover;  // 0 for light

vec4 unpack(uint color) { return vec4(uvec4(color, color >> 8, color >> 16, color >> 24) & 255u) / 255.0; }

void readBox(int number) {
    vec4 form = uintBitsToFloat(boxes[number * 4]), more = uintBitsToFloat(boxes[number * 4 + 1]);
    uvec4 colors = boxes[number * 4 + 2], last = boxes[number * 4 + 3];
    v_half = form.xy;
    v_shape = vec4(form.zw, more.xy);
    v_shift = more.zw;
    v_top = unpack(colors.x);
    v_bottom = unpack(colors.y);
    v_border = unpack(colors.z);
    v_inset = unpack(colors.w);
    v_shadow = unpack(last.x);
    v_cover = last.y == 0u ? 1.0 : 0.0;
}
