// A picture as it is, pixel for pixel.
out vec4 color;
uniform sampler2D picture;

void main() {
    color = vec4(texelFetch(picture, ivec2(gl_FragCoord.xy), 0).rgb, 1.0);
}
