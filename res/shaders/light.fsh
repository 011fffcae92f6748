// Adds its colour to what is below, as light does.
void main() {
    color = paint();
    color.a = 0.0;
}
