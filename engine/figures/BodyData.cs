using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>How one kind of body looks and moves: its shapes in groups that a look can exchange.</summary>
internal sealed class BodyData
{
    public float Scale { get; }
    public FigureStyle Style { get; }
    public IReadOnlyDictionary<string, Color> Colours { get; }
    public IReadOnlyDictionary<string, BodyShape[]> Parts { get; }

    private BodyData(JsonElement json)
    {
        Scale = json.TryGetProperty("scale", out var scale) ? scale.GetSingle() : 1;
        Style = json.TryGetProperty("style", out var style) ? RecordJson.Read<FigureStyle>(style.GetRawText())! : new();
        Colours = json.TryGetProperty("colours", out var colours)
            ? colours.EnumerateObject().ToDictionary(c => c.Name, c => Color.Hex(c.Value.GetString()!))
            : [];
        Parts = json.GetProperty("parts")
            .EnumerateObject()
            .ToDictionary(group => group.Name, group => group.Value.EnumerateArray().Select(shape => new BodyShape(shape)).ToArray());
    }

    public static Dictionary<string, BodyData> ReadAll(string json)
    {
        using var document = JsonDocument.Parse(json);
        return document.RootElement.EnumerateObject().ToDictionary(body => body.Name, body => new BodyData(body.Value));
    }
}
