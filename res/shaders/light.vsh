void main() { place(); }
