#include model
out vec4 color;
out vec3 position;
out vec2 stripes;

uniform vec4 _BaseMap = vec4(0.0);
uniform vec4 _ScrollSpeedX = vec4(0.0);
// Above 0 the model's own colours don't count; its sides are darker, so that it keeps its shape.
uniform vec4 _OneColor = vec4(0.0);

void main() {
    stripes = vertexPosition.xz * _BaseMap.xy - _BaseMap.zw - vec2(fract(_ScrollSpeedX.x * wind.z), 0.0);
    position = worldPosition();
    vec3 own = mix(vertexColor.rgb, paint.rgb, vertexSurface.w * paint.a);
    color = vec4(own * own, vertexColor.a);
    if (_OneColor.x > 0.0)
        color = vec4(vec3(0.5 + 0.5 * normalize(worldNormal).y), 1.0);
    gl_Position = toScreen * vec4(position, 1.0);
}
#fragment
#include view
#include fade
in vec4 color;
in vec3 position;
in vec2 stripes;
out vec4 shown;

uniform vec4 _Color = vec4(1.0);
uniform vec4 _Opacity = vec4(1.0);

uniform vec4 _BaseColor = vec4(1.0);
uniform vec4 _StripeColor = vec4(1.0);

void main() {
    dither();
    shown = vec4(sqrt(color.rgb) * _Color.rgb, color.a * _Opacity.x * _Color.a) * _BaseColor;
    float phase = stripes.x + abs(stripes.y);
    float edge = max(fwidth(phase), 0.01);
    shown *= mix(vec4(1.0), _StripeColor, smoothstep(0.25 - edge, 0.25 + edge, abs(fract(phase) - 0.5)));
}
