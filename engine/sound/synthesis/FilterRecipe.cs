/*
 * Holds one filter of a recipe and reads it from a JSON array. The converter steps through the
 * tokens by hand and must stop on the closing bracket, however many values were given.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quarnby.Engine;

/// <summary>Written as kind, Hz, resonance, decibels; the last two may be missing.</summary>
[JsonConverter(typeof(Json))]
internal sealed record FilterRecipe(FilterKind Kind, Curve Hz, float Resonance = 0.7f, float Db = 0)
{
    private sealed class Json : JsonConverter<FilterRecipe>
    {
        public override FilterRecipe Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            reader.Read();
            var kind = Enum.TryParse<FilterKind>(reader.GetString(), ignoreCase: true, out var named)
                ? named
                : throw new JsonException("There is no such filter.");
            reader.Read();
            var hz = JsonSerializer.Deserialize<Curve>(ref reader, options);
            var resonance = ReadNext(ref reader) ?? 0.7f;
            // When the resonance was missing the reader already stands on the bracket, and another
            // read would leave the array.
            var db = reader.TokenType == JsonTokenType.EndArray ? 0 : ReadNext(ref reader) ?? 0;
            // With all four values, as in ["bell", 800, 2, -6], the reader still stands on the
            // last number; with fewer it has met the bracket.
            if (reader.TokenType != JsonTokenType.EndArray)
                reader.Read();
            return new(kind, hz, resonance, db);
        }

        private static float? ReadNext(ref Utf8JsonReader reader)
        {
            reader.Read();
            return reader.TokenType == JsonTokenType.EndArray ? null : reader.GetSingle();
        }

        public override void Write(Utf8JsonWriter writer, FilterRecipe value, JsonSerializerOptions options) =>
            throw new NotSupportedException("Recipes are only read.");
    }
}
