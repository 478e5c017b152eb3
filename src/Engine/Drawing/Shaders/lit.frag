in vec3 at, facing, albedo, inGroundShadow;
in vec3 baked;
#ifdef COPIES
in vec4 lamp;
in vec3 edgeAndAlpha;
#endif
out vec4 color;

uniform vec3 sun, skyLight, groundLight;
#ifdef GRAIN
in vec2 onGrain;
flat in vec4 grain;
uniform sampler2D grainMap;
#endif
#ifdef WATER
uniform vec3 zenith;
#endif
uniform float night;
uniform vec2 shadowSize;
uniform sampler2D groundShadowMap, movingShadowMap;
uniform vec3 movingScale, movingOffset;  // from one shadow map into the other; both look along the sun's rays

#ifdef LIGHTS
const int MostLights = 4;
uniform int lightCount;
uniform vec4 lightAt[MostLights];        // place, range
uniform vec4 lightWay[MostLights];       // direction, cosine of half the angle; -1 shines all around
uniform vec3 lightColor[MostLights];
#endif

#ifdef SHADOWS
#ifndef GL_ARB_texture_gather
// Left and right of the upper row, then right and left of the lower one.
vec4 textureGather(sampler2D map, vec2 corner) {
    ivec2 a = ivec2(floor(corner * vec2(textureSize(map, 0)) + 0.001));
    return vec4(
        texelFetch(map, a + ivec2(-1, 0), 0).r, texelFetch(map, a, 0).r,
        texelFetch(map, a + ivec2(0, -1), 0).r, texelFetch(map, a + ivec2(-1, -1), 0).r);
}
#endif

// Four texels around a corner, with their weights from left to right and from below upwards.
float lit4(sampler2D map, vec2 corner, float z, vec2 x, vec2 y) {
    return dot(step(vec4(z), textureGather(map, corner)), vec4(x.x * y.y, x.y * y.y, x.y * y.x, x.x * y.x));
}

bool outside(vec3 p) { return any(lessThan(p, vec3(0.002))) || any(greaterThan(p, vec3(0.998))); }

// 4 x 4 texels weighted to a smooth 3 x 3 box; 2 x 2 will do for what is far away or small.
float groundLit(vec3 p) {
#ifdef PLAIN
    vec2 at2 = p.xy * shadowSize.x - 0.5, f2 = fract(at2);
    float sum2 = lit4(groundShadowMap, (floor(at2) + 1.0) / shadowSize.x, p.z - 0.0004, vec2(1.0 - f2.x, f2.x), vec2(1.0 - f2.y, f2.y));
    return outside(p) ? 1.0 : sum2;
#else
    float size = shadowSize.x;
    vec2 q = p.xy * size - 0.5, f = fract(q), b = floor(q) / size, step2 = vec2(2.0 / size, 0.0);
    float z = p.z - 0.0004;
    vec2 left = vec2(1.0 - f.x, 1.0), right = vec2(1.0, f.x), low = vec2(1.0 - f.y, 1.0), high = vec2(1.0, f.y);
    float sum = lit4(groundShadowMap, b, z, left, low) + lit4(groundShadowMap, b + step2.xy, z, right, low)
        + lit4(groundShadowMap, b + step2.yx, z, left, high) + lit4(groundShadowMap, b + step2.xx, z, right, high);
    return outside(p) ? 1.0 : sum / 9.0;
#endif
}

// Moving things are seen from near on a finer map: 2 x 2 texels will do.
float movingLit(vec3 p) {
    float size = shadowSize.y;
    vec2 q = p.xy * size - 0.5, f = fract(q);
    float sum = lit4(movingShadowMap, (floor(q) + 1.0) / size, p.z - 0.0006, vec2(1.0 - f.x, f.x), vec2(1.0 - f.y, f.y));
    return outside(p) ? 1.0 : sum;
}
#endif

#ifdef WATER
uniform float time;

// Slow swell with small waves on it; far away only the swell is left.
vec3 waves(vec2 p, float near) {
    vec2 slope = vec2(cos(p.x * 0.35 + time * 0.7), cos(p.y * 0.31 - time * 0.6)) * 0.035;
    slope += vec2(cos(dot(p, vec2(1.7, 0.9)) + time * 1.6), cos(dot(p, vec2(-0.8, 1.9)) + time * 1.4)) * 0.05 * near;
    slope += vec2(cos(dot(p, vec2(3.9, -2.7)) - time * 2.3), cos(dot(p, vec2(2.9, 3.7)) + time * 2.1)) * 0.035 * near;
    return normalize(vec3(-slope.x, 1.0, -slope.y));
}
#endif

// Fine dots that look like a half-transparent thing.
float dots() { return fract(52.98 * fract(dot(floor(gl_FragCoord.xy), vec2(0.0671, 0.00584)))); }

#ifdef OPENS
in float opens;
uniform vec4 subject;                    // place, radius
uniform int walls, stays;
uniform vec3 wallFrom[8], wallTo[8];     // corners of what one looks through
uniform vec3 stayFrom[8], stayTo[8];     // and of what is seen there all the same

bool isWithin(vec3 from, vec3 to) { return all(greaterThan(at, from)) && all(lessThan(at, to)); }

bool isLookedThrough() {
    for (int i = 0; i < stays; i++) if (isWithin(stayFrom[i], stayTo[i])) return false;
    // The floor stays, but not the foot of what stands on it.
    vec3 foot = vec3(0.0, facing.y < 0.5 ? 0.035 : 0.0, 0.0);
    for (int i = 0; i < walls; i++) if (isWithin(wallFrom[i] - foot, wallTo[i])) return true;
    return false;
}

// What fills the eye goes, and a cone from there to the subject, with rims of fine dots.
bool hides() {
    vec3 line = subject.xyz - eye, here = at - eye;
    // What stands beside the subject stays; measured on the ground, so that no post is cut in two.
    if (dot(here.xz, line.xz) > 0.75 * dot(line.xz, line.xz)) return false;
    float share = dot(here, line) / dot(line, line);
    float off = share > 0.0 ? length(here - line * share) / (subject.w * share) : 1.0;
    float stays = min(smoothstep(0.7, 1.0, off), smoothstep(1.5, 4.0, length(here)));
    return dots() > stays;
}
#endif

void main() {
#ifdef OPENS
    if (opens > 0.5 && hides()) discard;
    if (isLookedThrough()) discard;
#endif
#ifdef COPIES
    if (edgeAndAlpha.z > 0.0 && dots() < edgeAndAlpha.z) discard;
#endif
    vec3 n = normalize(facing), v = eye - at;
    float distance = length(v);
    v /= distance;
#ifdef WATER
    float near = clamp(1.0 - distance / 90.0, 0.0, 1.0);
    n = waves(at.xz, near);
#endif

    float towardsSun = dot(n, sunDirection);
    float lit = clamp((towardsSun + 0.12) / 1.12, 0.0, 1.0);
#ifdef SHADOWS
    lit *= groundLit(inGroundShadow);
#ifndef PLAIN
    lit *= movingLit(inGroundShadow * movingScale + movingOffset);
#endif
#endif

    float open = baked.x;
    vec3 around = mix(groundLight, skyLight, n.y * 0.5 + 0.5);
    float lamps = baked.y, edge = 0.16;
#ifdef COPIES
    lamps += max(dot(n, lamp.xyz) * 0.7 + 0.3, 0.0) * lamp.w;
    edge += edgeAndAlpha.x;
#endif
    vec3 received = around * open * mix(open, 1.0, 0.4) + sun * lit + vec3(1.5, 0.92, 0.42) * lamps * night;
#ifdef LIGHTS
    for (int i = 0; i < lightCount; i++) {
        vec3 way = lightAt[i].xyz - at;
        float far = length(way);
        way /= max(far, 0.001);
        float fade = clamp(1.0 - far / lightAt[i].w, 0.0, 1.0);
        float cone = lightWay[i].w < -0.99 ? 1.0 : smoothstep(lightWay[i].w, mix(lightWay[i].w, 1.0, 0.25), dot(-way, lightWay[i].xyz));
        received += lightColor[i] * max(dot(n, way) * 0.8 + 0.2, 0.0) * fade * fade * cone;
    }
#endif

    vec3 c = albedo * received;
#ifdef GRAIN
    c *= 1.0 + dot(texture(grainMap, onGrain) - 0.5, grain);
#endif
    // Powers are multiplied out: a processor that draws feels the difference.
    float graze = 1.0 - max(dot(n, v), 0.0);
#ifndef PLAIN
    float shine = max(dot(n, normalize(v + sunDirection)), 0.0);
    shine *= shine;
    float shine4 = shine * shine, shine16 = shine4 * shine4 * shine4 * shine4;
    c += sun * lit * (shine16 * shine16 * shine4 * 0.10);   // soft toy plastic
#endif
    c += around * (graze * graze * graze * edge * open);    // sky on grazing edges
#ifdef WATER
    vec3 back = reflect(-v, n);
    vec3 above = mix(horizon, zenith, pow(max(back.y, 0.0), 0.55));
    float mirror = 0.06 + 0.62 * pow(1.0 - max(dot(n, v), 0.0), 4.0);
    c = mix(c, above * above * 0.9, mirror * open);
    c += sun * lit * pow(max(dot(back, sunDirection), 0.0), 180.0) * 0.8 * near;
    // Light threads on the crests, and foam that breathes along walls.
    vec2 q = at.xz * 1.15 + vec2(sin(at.z * 0.8 + time * 0.5), cos(at.x * 0.75 - time * 0.4)) * 0.8;
    float thread = abs(sin(q.x) + sin(q.y * 1.13) + 0.5 * sin((q.x + q.y) * 0.7 + time * 0.3));
    c += albedo * smoothstep(0.14, 0.0, thread) * 0.35 * near * (around + sun * lit);
    float shore = smoothstep(0.80, 0.66, open + 0.035 * sin(time * 1.1 + at.x * 0.9 + at.z * 1.1));
    c = mix(c, (around + sun * lit * 0.8) * 0.8, shore * 0.75 * near);
#endif
    c = mix(c, albedo * 1.9, baked.z);

    vec4 air = fogBetween(v, distance);
    color = vec4(mix(tone(c), air.rgb, air.a * (1.0 - 0.5 * baked.z)), 1.0);
#ifdef COPIES
    color *= edgeAndAlpha.y;
#endif
}
