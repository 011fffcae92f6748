void main() { color = paint(); }
