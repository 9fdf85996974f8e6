namespace Quarnby.Content;

/// <summary>
/// Lamps, signs, fences, hedges, crates and benches, which vehicles knock over. They stand by the hundred as copies of one model; only near the player's vehicle
/// does one give way to a <see cref="DestructibleProp"/> with a body.
/// </summary>
internal sealed class LoosePosts : Component
{
    private const float SecondsBetweenLooks = 0.1f;

    /// <summary>As far as a trailer's end, and what is driven between two looks.</summary>
    private const float Reach = 24;

    /// <summary>One that was only pushed is put back where nobody sees it.</summary>
    private const float OutOfSight = 120;

    /// <summary>Kilograms by the cubic metre of its solids, before the balance multiplies them.</summary>
    private const float Density = 10,
        Lightest = 5,
        Heaviest = 40;

    private readonly List<Post> _standing = [];
    private List<PropGroup> _copies = [];
    private Signwriter? _signwriter;
    private double _nextLook;

    private sealed class Post(Prop prop, Spot spot, Color? paint, Node fixedOne)
    {
        public readonly Prop Prop = prop;
        public readonly Spot Spot = spot;
        public readonly Color? Paint = paint;
        public readonly Node Fixed = fixedOne;
        public DestructibleProp? Loose;
    }

    /// <summary>What a vehicle had knocked over before it was left there stands again after a load, and would throw it aside.</summary>
    protected override void Started()
    {
        var vehicles = Scenes.FindAll<VehicleIdentity>();
        List<Collider> met = [];
        foreach (var post in _standing.FindAll(p => vehicles.Exists(v => Vector3.Distance(v.Node.Position, p.Spot.Position) < Reach)))
        {
            var solid = post.Prop.Solids[0];
            Physics.OverlapBox(post.Fixed.ToWorld(solid.Centre), solid.Size, post.Spot.Rotation, met);
            if (!met.Exists(static c => c.Body?.Get<VehicleIdentity>() is not null))
                continue;
            ShowFixed(post, false);
            CarryWords(post, post.Fixed);
            _standing.Remove(post);
        }
    }

    protected override void Frame()
    {
        if (Time.Now < _nextLook || CarEnterExit.CurrentDrivenCar?.Node.Position is not { } vehicle)
            return;
        _nextLook = Time.Now + SecondsBetweenLooks;
        foreach (var post in _standing)
        {
            var distance = Vector3.Distance(post.Spot.Position, vehicle);
            if (post.Loose is null && distance < Reach)
                Loosen(post);
            else if (post.Loose is { } loose && distance > (loose.Node.Up.Y > 0.99f ? Reach * 1.5f : OutOfSight))
                Fasten(post);
        }
    }

    public void PutUp(Prop prop, List<(Spot Spot, Color? Paint)> places)
    {
        foreach (var (spot, paint) in places)
            _standing.Add(new(prop, spot, paint, prop.AddSolids(Node, spot)));
    }

    internal static DestructibleProp PutLoose(Prop prop, Node parent, Spot spot)
    {
        var node = prop.AddSolids(parent, spot);
        node.Add<Body>(body => body.CentreOfMass = prop.Solids[0].Centre);
        return node.Add<DestructibleProp>(loose => loose.mass = MassOf(prop));
    }

    /// <summary>Where something draws. The glass of a copy follows the hour, as its light does.</summary>
    public void ShowBy(List<PropGroup> copies)
    {
        _copies = copies;
        foreach (var post in _standing)
            AddLamp(post.Fixed, post.Prop, null);
    }

    private void Loosen(Post post)
    {
        ShowFixed(post, false);
        post.Loose = PutLoose(post.Prop, Node, post.Spot);
        var node = post.Loose.Node;
        var shown = node.Add<ModelRenderer>(r => (r.Model, r.Paint) = (post.Prop.Model, post.Paint));
        Listen(post.Loose.KnockedOver, _ => _standing.Remove(post));
        AddLamp(node, post.Prop, lit => shown.Glow = lit ? 1 : 0);
        CarryWords(post, node);
    }

    private void Fasten(Post post)
    {
        post.Loose!.Node.Destroy();
        post.Loose = null;
        ShowFixed(post, true);
        CarryWords(post, post.Fixed);
    }

    private void CarryWords(Post post, Node board)
    {
        if (GraphicsSettings.CanDraw)
            (_signwriter ??= Scenes.Find<Signwriter>())?.PutOn(board, post.Prop.Model.Bounds.Grown(0.2f));
    }

    private static float MassOf(Prop prop)
    {
        var volume = 0f;
        foreach (var solid in prop.Solids)
            volume += solid.Size.X * solid.Size.Y * solid.Size.Z;
        return Math.Clamp(volume * Density, Lightest, Heaviest);
    }

    private void ShowFixed(Post post, bool isShown)
    {
        post.Fixed.IsActive = isShown;
        foreach (var group in _copies)
            group.SetShown(post.Prop, post.Spot.Position, isShown);
    }

    private static void AddLamp(Node post, Prop prop, Action<bool>? lightGlass)
    {
        if (prop.Light is not { } light)
            return;
        var head = new Node("Head", post) { LocalPosition = light.Position };
        head.Add<LampSource>(source => (source.Light, source.Strength) = (light, 1));
        head.Add<NightLight>(lamp =>
        {
            lamp.intensityMultiplier = 1;
            if (lightGlass is not null)
                lamp.Switched.Join(lightGlass);
        });
    }
}
