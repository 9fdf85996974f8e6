namespace Quarnby.Content;

/// <summary>Collects where the props of the land stand, and puts them into a scene.</summary>
internal sealed class PropField
{
    private readonly Dictionary<Prop, List<(Spot Spot, Color? Paint)>> _places = [];
    private readonly Dictionary<Prop, Placement[]> _drawn = [];

    private readonly Dictionary<Model, List<Placement>> _spans = [];

    public IEnumerable<Model> Models => _places.Keys.Select(static p => p.Model).Concat(_spans.Keys);

    public void Add(Prop prop, Vector3 position, float heading, Color? paint = null)
    {
        if (!_places.TryGetValue(prop, out var places))
            _places[prop] = places = [];
        places.Add((new(position, heading), paint));
    }

    /// <summary>Stretches a model of this length along z between two points. Nobody runs into it.</summary>
    public void AddSpan(Model model, float length, Vector3 from, Vector3 to)
    {
        if (!_spans.TryGetValue(model, out var spans))
            _spans[model] = spans = [];
        spans.Add(
            new(
                Matrix4x4.CreateScale(1, 1, Vector3.Distance(from, to) / length)
                    * Matrix4x4.CreateFromQuaternion(Maths.LookRotation(to - from))
                    * Matrix4x4.CreateTranslation(from)
            )
        );
    }

    public void AddTo(Scene scene)
    {
        if (GraphicsSettings.CanDraw)
            foreach (var (model, spans) in _spans)
                scene.Add(model.Name).Add<ModelInstances>(static m => m.CastsShadow = false).Set(model, [.. spans]);
        foreach (var (prop, places) in _places)
        {
            var group = scene.Add(prop.Model.Name);
            group.Layer = Layers.Named(prop.Layer);
            if (prop.Solids.Length > 0)
                AddSolids(group, places, prop.Solids);
            if (!GraphicsSettings.CanDraw)
                continue;
            if (!_drawn.TryGetValue(prop, out var drawn))
                _drawn[prop] = drawn = [.. places.Select(static p => new Placement(p.Spot.Position, p.Spot.Heading, paint: p.Paint))];
            group.Add<ModelInstances>(m => (m.CastsShadow, m.Opaque) = (prop.CastsShadow, prop.Opaque)).Set(prop.Model, drawn);
            if (prop.Light is { } light)
                group.Add<LampInstances>(l =>
                    l.Lamps = [
                        .. places.Select(p =>
                            light with
                            {
                                Position = p.Spot.Position + Vector3.Transform(light.Position, p.Spot.Rotation),
                            }
                        ),
                    ]
                );
        }
    }

    private static void AddSolids(Node group, List<(Spot Spot, Color? Paint)> places, Bounds[] solids)
    {
        foreach (var (spot, _) in places)
        {
            var node = new Node(group.Name, group) { Layer = group.Layer };
            node.SetPlace(spot.Position, spot.Rotation);
            foreach (var solid in solids)
                node.Add<BoxCollider>(box => box.Fit(solid));
        }
    }
}
