in vec4 paint;
in vec2 uv;

uniform sampler2D mainTexture;

out vec4 pixel;

void main() { pixel = paint * texture(mainTexture, uv); }
