// Boxes, glyphs and pictures of the interface. The structures mirror Quad.cs and ClipShape.cs. FLAT, GLYPH, BOX and
// RING leave out all that their quads don't need: a software renderer runs every branch.
struct Quad { vec4 place; vec4 axes; vec4 picture; vec4 shape; uvec4 colors; };
layout(std430, binding = 2) readonly buffer Quads { Quad quads[]; };
uniform mat4 toPicture;
uniform int firstQuad;

out vec2 place;
out vec2 pixel;
flat out vec2 size;
flat out vec4 shape;
flat out vec4 picture;
flat out vec4 color;
flat out vec4 lowerColor;
flat out vec4 borderColor;
flat out uint flags;

void main() {
    Quad quad = quads[firstQuad + gl_InstanceID];
    size = quad.place.zw;
    shape = quad.shape;
    picture = quad.picture;
    color = unpackUnorm4x8(quad.colors.x);
    lowerColor = unpackUnorm4x8(quad.colors.y);
    borderColor = unpackUnorm4x8(quad.colors.z);
    flags = quad.colors.w;
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    uint page = (flags >> 4) & 15u;
    bool isInAtlas = page == 1u || page == 2u;
    place = isInAtlas ? corner * size : mix(picture.xy, picture.zw, corner);
    pixel = quad.place.xy + quad.axes.xy * place.x + quad.axes.zw * place.y;
    gl_Position = toPicture * vec4(pixel, 0.0, 1.0);
}
#fragment
struct Clip { vec4 turn; vec4 offsetAndHalf; vec4 picture; vec4 cornersOuterPage; };
layout(std430, binding = 3) readonly buffer Clips { Clip clips[]; };
layout(binding = 0) uniform sampler2D masks;
layout(binding = 1) uniform sampler2D colors;
layout(binding = 2) uniform sampler2D own;
layout(binding = 3) uniform sampler2D depth;
uniform vec2 pictureSize;

in vec2 place;
in vec2 pixel;
flat in vec2 size;
flat in vec4 shape;
flat in vec4 picture;
flat in vec4 color;
flat in vec4 lowerColor;
flat in vec4 borderColor;
flat in uint flags;
out vec4 shown;
uniform float light;

vec4 filled() {
    vec4 fill = mix(lowerColor, color, clamp(place.y / size.y, 0.0, 1.0));
    return vec4(fill.rgb, 1.0) * fill.a;
}

// How much of the element's own space a pixel of the picture covers.
float detailHere() { return max(0.7071 * length(vec4(dFdx(pixel), dFdy(pixel))), 1e-4); }

// From the top with the clock, 0 to 1.
float turnAt(vec2 p) { return fract(atan(p.x, p.y) / 6.2831853 + 1.0); }

float ring(vec2 p, float width, float detail) {
    float middle = min(size.x, size.y) * 0.5 - width * 0.5;
    float away = abs(length(p) - middle) - width * 0.5;
    if (shape.w < 1.0 && turnAt(p) > shape.w) {
        float end = shape.w * 6.2831853;
        away = min(length(p - vec2(0.0, middle)), length(p - vec2(sin(end), cos(end)) * middle)) - width * 0.5;
    }
    return clamp(0.5 - away / detail, 0.0, 1.0);
}

#ifdef FLAT
vec4 paint() { return filled(); }
#elif defined(GLYPH)
vec4 paint() { return vec4(color.rgb, 1.0) * (color.a * textureLod(masks, mix(picture.xy, picture.zw, place / size), 0.0).r); }
#elif defined(RING)
vec4 paint() { return vec4(color.rgb, 1.0) * (color.a * ring(place - size * 0.5, shape.y, detailHere())); }
#else
float distanceToBox(vec2 p, vec2 halfSize, float corners) {
    vec2 q = abs(p) - halfSize + corners;
    return min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - corners;
}

#ifndef BOX
vec4 read(uint page, vec2 at) {
    if (page == 1u) return vec4(textureLod(masks, at, 0.0).r);
    return textureLod(colors, at, 0.0);
}

float clipped(float detail) {
    float covered = 1.0;
    for (uint i = flags >> 8; i != 0u; i = uint(clips[i].cornersOuterPage.y)) {
        Clip clip = clips[i];
        vec2 p = clip.turn.xy * pixel.x + clip.turn.zw * pixel.y + clip.offsetAndHalf.xy;
        vec2 halfSize = clip.offsetAndHalf.zw;
        covered *= clamp(0.5 - distanceToBox(p, halfSize, clip.cornersOuterPage.x) / detail, 0.0, 1.0);
        if (clip.cornersOuterPage.z > 0.0) covered *= read(uint(clip.cornersOuterPage.z), mix(clip.picture.xy, clip.picture.zw, clamp(p / halfSize * 0.5 + 0.5, 0.0, 1.0))).a;
    }
    return covered;
}

#endif

// Soft around the box, and nothing below the element itself, which may be glassy.
float shadow(vec2 p, vec2 halfSize, float detail) {
    float soft = shape.z;
    float away = distanceToBox(p, halfSize, max(shape.x, min(soft * 0.6, min(halfSize.x, halfSize.y))));
    float t = clamp(0.5 - away / (soft * 2.0), 0.0, 1.0);
    return t * t * (3.0 - 2.0 * t) * clamp(0.5 + distanceToBox(p + shape.yw, halfSize, shape.x) / detail, 0.0, 1.0);
}

vec4 box(vec2 p, vec2 halfSize, uint page, float detail) {
    vec4 fill = filled();
#ifndef BOX
    if (page == 3u) fill *= textureLod(own, vec2(place.x, size.y - place.y) / size, log2(detail * float(textureSize(own, 0).x) / size.x));
    else if (page != 0u) fill *= read(page, mix(picture.xy, picture.zw, clamp(place / size, 0.0, 1.0)));
#endif
    float away = distanceToBox(p, halfSize, shape.x);
    if (shape.y > 0.0) {
        float edge = borderColor.a * clamp(0.5 + (away + shape.y) / detail, 0.0, 1.0);
        fill = vec4(borderColor.rgb, 1.0) * edge + fill * (1.0 - edge);
    }
    return fill * clamp(0.5 - away / detail, 0.0, 1.0);
}

vec4 paint() {
    uint kind = flags & 15u, page = (flags >> 4) & 15u;
    float detail = detailHere();
    vec4 plain = vec4(color.rgb, 1.0) * color.a;
    vec2 halfSize = size * 0.5, p = place - halfSize;
#ifdef BOX
    return kind == 2u ? plain * shadow(p, halfSize, detail) : box(p, halfSize, page, detail);
#else
    vec4 result;
    if (kind == 0u) result = plain * read(page, mix(picture.xy, picture.zw, place / size));
    else if (kind == 2u) result = plain * shadow(p, halfSize, detail);
    else if (kind == 3u) result = plain * ring(p, shape.y, detail);
    else {
        result = box(p, halfSize, page, detail);
        if (kind == 4u && turnAt(p) > shape.w) result = vec4(0.0);
    }
    return flags >> 8 != 0u ? result * clipped(detail) : result;
#endif
}
#endif

#ifdef IN_WORLD
// The world may have fewer points than the picture: each is compared at its own middle, or a sign seen aslant would hide its letters.
bool isHidden() {
    vec2 points = vec2(textureSize(depth, 0));
    vec2 point = floor(gl_FragCoord.xy / pictureSize * points);
    vec2 away = (point + 0.5) / points * pictureSize - gl_FragCoord.xy;
    float here = gl_FragCoord.z + dot(away, vec2(dFdx(gl_FragCoord.z), dFdy(gl_FragCoord.z)));
    return here < texelFetch(depth, ivec2(point), 0).r;
}
#endif

void main() {
#ifdef IN_WORLD
    if (isHidden()) discard;
#endif
    shown = paint();
#ifdef IN_WORLD
    shown.rgb *= light;
#endif
}
