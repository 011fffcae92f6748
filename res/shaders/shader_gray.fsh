// Grey tones: what is locked, disabled or not to be had.
void main() {
    color = paint();
    color.rgb = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114)));
}
