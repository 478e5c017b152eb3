// Finds edges by their brightness and blurs along them: smooth edges at a small part of what several samples
// for each pixel cost.
in vec2 uv;
out vec4 color;
uniform sampler2D picture;
uniform vec2 pixel;

float bright(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }

void main() {
    vec3 middle = texture(picture, uv).rgb;
    float m = bright(middle);
    float nw = bright(texture(picture, uv + vec2(-0.5, -0.5) * pixel).rgb), ne = bright(texture(picture, uv + vec2(0.5, -0.5) * pixel).rgb);
    float sw = bright(texture(picture, uv + vec2(-0.5, 0.5) * pixel).rgb), se = bright(texture(picture, uv + vec2(0.5, 0.5) * pixel).rgb);
    float low = min(m, min(min(nw, ne), min(sw, se))), high = max(m, max(max(nw, ne), max(sw, se)));
    color = vec4(middle, 1.0);
    if (high - low < max(0.04, high * 0.1)) return;

    vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
    float least = max((nw + ne + sw + se) * 0.03, 1.0 / 128.0);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + least), -6.0, 6.0) * pixel;
    vec3 near = 0.5 * (texture(picture, uv - along * 0.1667).rgb + texture(picture, uv + along * 0.1667).rgb);
    vec3 far = near * 0.5 + 0.25 * (texture(picture, uv - along * 0.5).rgb + texture(picture, uv + along * 0.5).rgb);
    float f = bright(far);
    color.rgb = f < low || f > high ? near : far;
}
