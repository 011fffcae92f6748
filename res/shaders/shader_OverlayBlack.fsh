// Darkened: what a finger presses.
void main() {
    color = paint();
    color.rgb *= 0.6;
}
