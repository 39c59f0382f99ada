in vec2 uv;

uniform sampler2D mainTexture;

out vec4 pixel;

void main() { pixel = vec4(texture(mainTexture, uv).rgb, 1.0); }
