// Finds edges by their brightness and blurs along them: smooth edges at a small part of what several samples
// for each pixel cost.
in vec2 uv;
out vec4 color;
uniform sampler2D picture;
uniform vec2 pixel;

float bright(vec3 c) { return dot(c, vec3(0.299, 0.587, 0.114)); }
vec3 beside(vec2 way) { return textureLod(picture, uv + way, 0.0).rgb; }

void main() {
    vec3 middle = beside(vec2(0.0)), near, far;
    float low, high;
    vec2 a = vec2(0.5, 0.5) * pixel, b = vec2(-0.5, 0.5) * pixel;
    // The first look is at the corners, and only edges get a second one, along them. A processor that draws works out both sides of
    // every "if", but leaves a loop with its last pixel.
    bool isEdge = false;
    do {
        vec3 a1 = beside(-a), a2 = beside(a), b1 = beside(-b), b2 = beside(b);
        near = 0.5 * (a1 + a2);
        far = 0.5 * near + 0.25 * (b1 + b2);
        if (isEdge) break;

        float m = bright(middle), nw = bright(a1), se = bright(a2), ne = bright(b1), sw = bright(b2);
        low = min(m, min(min(nw, ne), min(sw, se)));
        high = max(m, max(max(nw, ne), max(sw, se)));
        isEdge = high - low >= max(0.04, high * 0.1);
        vec2 along = vec2((sw + se) - (nw + ne), (nw + sw) - (ne + se));
        float least = max((nw + ne + sw + se) * 0.03, 1.0 / 128.0);
        along = clamp(along / (min(abs(along.x), abs(along.y)) + least), -6.0, 6.0) * pixel;
        a = along * 0.1667;
        b = along * 0.5;
    } while (isEdge);
    float f = bright(far);
    color = vec4(!isEdge ? middle : f < low || f > high ? near : far, 1.0);
}
