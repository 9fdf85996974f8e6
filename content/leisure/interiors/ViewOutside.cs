namespace Quarnby.Content;

/// <summary>
/// What an interior's windows show: a little town under the real sky. A room's light is the same at any hour, so this dims
/// the town by itself, and lets the day fall in.
/// </summary>
internal sealed class ViewOutside : Component
{
    private static readonly Color AtNight = new(0.38f, 0.42f, 0.56f),
        AtDusk = new(1.1f, 0.85f, 0.66f),
        ByDay = new(1.65f, 1.58f, 1.36f);

    private ModelRenderer _town = null!;
    private List<LampSource> _daylight = [];

    public static void AddTo(Node root, FloorPlan plan, float aboveStreet)
    {
        var view = new Node("Outside", root);
        var town = new Node("Town", view) { LocalPosition = plan.Space.Centre with { Y = -aboveStreet } };
        town.Add<ModelRenderer>(static renderer => (renderer.Model, renderer.CastsShadow) = (TownOutside.Model, false));
        foreach (var (window, spot) in plan.Placed(WallOpeningKind.Window))
            new Node("Daylight", view)
            {
                LocalPosition = spot.Position + Vector3.Transform(new(0, 0, 1.1f), spot.Rotation),
            }.Add<LampSource>(pool => pool.Light = new() { Light = new(0.9f, 0.92f, 0.9f), Radius = 2 + (window.Width / 2) });
        view.Add<ViewOutside>();
    }

    protected override void Created()
    {
        _town = Node.GetInChildren<ModelRenderer>()!;
        _daylight = Node.GetAllInChildren<LampSource>();
    }

    protected override void Frame()
    {
        var hour = Daylight.Hour;
        var light = MathF.Min(Maths.SmoothStep(5, 6.3f, hour), 1 - Maths.SmoothStep(19, 20.5f, hour));
        var day = MathF.Min(Maths.SmoothStep(6, 7.75f, hour), 1 - Maths.SmoothStep(17, 19, hour));
        _town.OwnValues.Set("_Color", Color.Lerp(AtNight, Color.Lerp(AtDusk, ByDay, day), light));
        foreach (var pool in _daylight)
            pool.Strength = day;
    }
}
