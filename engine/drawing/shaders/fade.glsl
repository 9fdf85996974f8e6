#ifdef FADE
flat in float fade;

// Two levels of a model share the pixels between them: one has the share, the other its negative.
void dither() {
    uvec2 pixel = uvec2(gl_FragCoord.xy);
    uint across = pixel.x ^ pixel.y;
    uint rank = (across & 1u) << 3 | (pixel.y & 1u) << 2 | (across & 2u) | (pixel.y & 2u) >> 1;
    if ((float(rank) + 0.5 < 16.0 * abs(fade)) != (fade > 0.0)) discard;
}
#else
void dither() { }
#endif
