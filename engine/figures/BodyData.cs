using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>
/// How one kind of body looks and moves: its shapes in groups that a look can exchange. A body may be "like" another, and
/// then names only what differs. In the place of a group's shapes may stand the body to take it from, or null to drop it.
/// </summary>
internal sealed class BodyData
{
    private readonly Dictionary<string, Color> _colours;
    private readonly Dictionary<string, BodyShape[]> _parts;

    public float Scale { get; }
    public FigureStyle Style { get; }
    public IReadOnlyDictionary<string, Color> Colours => _colours;
    public IReadOnlyDictionary<string, BodyShape[]> Parts => _parts;

    private BodyData(JsonElement json, Func<string, BodyData> bodyNamed)
    {
        var like = json.TryGetProperty("like", out var name) ? bodyNamed(name.GetString()!) : null;
        Scale = json.TryGetProperty("scale", out var scale) ? scale.GetSingle() : like?.Scale ?? 1;
        Style = json.TryGetProperty("style", out var style) ? RecordJson.Read<FigureStyle>(style.GetRawText())! : like?.Style ?? new();
        _colours = new(like?._colours ?? []);
        _parts = new(like?._parts ?? []);
        if (json.TryGetProperty("colours", out var colours))
            foreach (var colour in colours.EnumerateObject())
                _colours[colour.Name] = Color.Hex(colour.Value.GetString()!);
        foreach (var group in json.GetProperty("parts").EnumerateObject())
        {
            if (group.Value.ValueKind == JsonValueKind.Null)
                _parts.Remove(group.Name);
            else if (group.Value.ValueKind == JsonValueKind.String)
                _parts[group.Name] = bodyNamed(group.Value.GetString()!)._parts[group.Name];
            else
                _parts[group.Name] = [.. group.Value.EnumerateArray().Select(static shape => new BodyShape(shape))];
        }
    }

    /// <summary>Each body is read when it is first asked for, on whatever thread.</summary>
    public static Dictionary<string, Lazy<BodyData>> ReadAll(string[] texts)
    {
        Dictionary<string, Lazy<BodyData>> bodies = [];
        foreach (var body in texts.SelectMany(static text => JsonElement.Parse(text).EnumerateObject()))
            bodies.Add(body.Name, new(() => new(body.Value, name => bodies[name].Value)));
        return bodies;
    }
}
