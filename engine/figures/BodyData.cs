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

    private BodyData(ContentNode body, Func<ContentNode, BodyData> bodyNamed)
    {
        var like = body.Find("like") is { } name ? bodyNamed(name) : null;
        Scale = body.Find("scale")?.Number ?? like?.Scale ?? 1;
        Style = body.Find("style")?.Read<FigureStyle>() ?? like?.Style ?? new();
        _colours = new(like?._colours ?? []);
        _parts = new(like?._parts ?? []);
        foreach (var (colour, value) in body.Find("colours")?.Fields ?? [])
            _colours[colour] = value.Color;
        foreach (var (group, shapes) in body["parts"].Fields)
        {
            if (shapes.IsNull)
                _parts.Remove(group);
            else if (shapes.IsText)
                _parts[group] = bodyNamed(shapes)._parts[group];
            else
                _parts[group] = [.. shapes.Entries.Select(static shape => new BodyShape(shape))];
        }
    }

    /// <summary>Each body is read when it is first asked for, on whatever thread.</summary>
    public static Dictionary<string, Lazy<BodyData>> ReadAll(IEnumerable<ContentFile> files)
    {
        Dictionary<string, Lazy<BodyData>> bodies = [];
        foreach (var (name, body) in files.SelectMany(static file => file.Root.Fields))
            if (!bodies.TryAdd(name, new(() => new(body, BodyNamed))))
                throw body.Fault("names another body already");
        return bodies;

        BodyData BodyNamed(ContentNode name) => bodies.GetValueOrDefault(name.Text)?.Value ?? throw name.Fault("names no body");
    }
}
