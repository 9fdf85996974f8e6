using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarnby.Engine;

/// <summary>A value that stands still, or moves through points: written as a number, or as time, value, time, value … Level beyond its ends.</summary>
[JsonConverter(typeof(Json))]
public readonly struct Curve(params float[] points)
{
    private readonly float[] _points = points;

    internal bool Moves => _points.Length > 2;
    internal float First => _points[1];

    public static implicit operator Curve(float value) => new([0, value]);

    /// <summary>A smooth way through points in space, at least one.</summary>
    public static Spline Through(params IReadOnlyList<Vector3> points) => new(points);

    /// <summary>In a straight line between two points.</summary>
    public float At(float time) => Read(time, inOctaves: false);

    /// <summary>The same with all values multiplied.</summary>
    public Curve Times(float factor) => new([.. _points.Select((p, i) => i % 2 == 0 ? p : p * factor)]);

    /// <summary>Evenly in octaves, as pitches move.</summary>
    internal float HzAt(float time) => Read(time, inOctaves: true);

    private float Read(float time, bool inOctaves)
    {
        if (time <= _points[0])
            return _points[1];
        for (var i = 2; i < _points.Length; i += 2)
        {
            if (time >= _points[i])
                continue;
            var share = (time - _points[i - 2]) / (_points[i] - _points[i - 2]);
            var (a, b) = (_points[i - 1], _points[i + 1]);
            return inOctaves ? a * MathF.Pow(b / a, share) : a + ((b - a) * share);
        }
        return _points[^1];
    }

    private sealed class Json : JsonConverter<Curve>
    {
        public override Curve Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.Number
                ? reader.GetSingle()
                : new Curve(JsonSerializer.Deserialize<float[]>(ref reader, options)!);

        public override void Write(Utf8JsonWriter writer, Curve value, JsonSerializerOptions options) =>
            throw new NotSupportedException("Recipes are only read.");
    }
}
