namespace Quarnby.Content;

/// <summary>Collects where the props of the land stand, and puts them into a scene.</summary>
internal sealed class PropField
{
    private readonly Dictionary<Prop, List<(Spot Spot, Color? Paint)>> _places = [];
    private readonly Dictionary<Model, List<Placement>> _spans = [];

    /// <summary>In the world's axes.</summary>
    public List<Sign> Signs { get; } = [];

    /// <summary>What is solid only near by, by the cells of <see cref="NearbySolids"/>.</summary>
    public Dictionary<(int Column, int Row), List<(Prop Prop, Spot Spot)>> Wayside { get; } = [];

    public IEnumerable<Model> Models => _places.Keys.Select(static p => p.Model).Concat(_spans.Keys);

    public IEnumerable<(Prop Prop, Spot Spot)> All => _places.SelectMany(static all => all.Value.Select(one => (all.Key, one.Spot)));

    /// <summary>What the landscape draws. It knows no paint.</summary>
    public IEnumerable<(Prop Prop, Spot Spot)> Wild =>
        _places.SelectMany(static all => all.Value.Where(one => IsWild(all.Key, one.Paint)).Select(one => (all.Key, one.Spot)));

    public void Add(Prop prop, Vector3 position, float heading, Color? paint = null)
    {
        if (!_places.TryGetValue(prop, out var places))
            _places[prop] = places = [];
        places.Add((new(position, heading), paint));
        foreach (var sign in prop.Signs)
            Write(sign, position, heading);
        if (prop.Topples || !prop.IsSolidOnlyNearby)
            return;
        var cell = NearbySolids.CellOf(position);
        if (!Wayside.TryGetValue(cell, out var things))
            Wayside[cell] = things = [];
        things.Add((prop, new(position, heading)));
    }

    /// <summary>On something that stands there.</summary>
    public void Write(Sign sign, Vector3 position, float heading) => Signs.Add(sign.On(new(position, heading)));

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
        var solids = scene.Add("Props");
        var posts = solids.Add<LoosePosts>();
        foreach (var (prop, places) in _places)
            if (prop.Topples)
                posts.PutUp(prop, places);
            else if (prop is { Solids.Length: > 0, IsSolidOnlyNearby: false })
                foreach (var (spot, _) in places)
                    prop.AddSolids(solids, spot);
        solids.Add<NearbySolids>();
        if (!GraphicsSettings.CanDraw)
            return;
        var (copies, herds) = (PropGroup.Show(solids, Copies()), scene.Add("Herds").Add<Herds>());
        posts.ShowBy(copies);
        herds.ShowBy(copies);
        foreach (var (prop, places) in _places)
        {
            if (prop.Beast is not null)
                herds.Put(prop, places);
            if (prop is { Topples: false, Light: { } light })
                AddLamps(scene.Add(prop.Model.Name), light, places);
        }
    }

    private static bool IsWild(Prop prop, Color? paint) => prop.IsWild && paint is null;

    private IEnumerable<(Prop, Placement)> Copies()
    {
        foreach (var (model, spans) in _spans)
        {
            var span = Prop.Plain(model) with { CastsShadow = false };
            foreach (var place in spans)
                yield return (span, place);
        }
        foreach (var (prop, places) in _places)
        foreach (var (spot, paint) in places)
            if (!IsWild(prop, paint))
                yield return (prop, new(spot.Position, spot.Heading, paint: paint));
    }

    private static void AddLamps(Node node, LampLight light, List<(Spot Spot, Color? Paint)> places) =>
        node.Add<LampInstances>(l =>
            l.Lamps = [
                .. places.Select(p => light with { Position = p.Spot.Position + Vector3.Transform(light.Position, p.Spot.Rotation) }),
            ]
        );
}
