namespace Quarnby.Content;

/// <summary>What a piece of the catalog looks like. It stands on its origin, faces forward (+z) and keeps within its cells.</summary>
internal sealed record FurnitureModel(string Id, Model Model)
{
    private static readonly Baking Baking = Furnishing.Baking with { Levels = 2, SwitchAt = [7], DropShare = 0.4f };

    public FurnitureModel(string id, Action<ModelKit> build)
        : this(id, ModelRecipe.Make("furniture " + id, build, Baking)) { }

    public LampLight? Light { get; init; }

    /// <summary>Of a bed that isn't as high as usual.</summary>
    public float? MattressTop { get; init; }

    public Bounds Bounds => Apart.Aggregate(Model.Bounds, static (all, part) => all.With(part.Bounds));

    private Model[] Apart { get; init; } = [];
    private (Model Model, Vector3 At, Vector3 Axis, float Swing, float Period)? Moving { get; init; }

    public FurnitureModel Lit(float height, float radius = 1.8f, float z = 0) =>
        this with
        {
            Light = RoomLamps.Warm(height, radius, 0.7f) with { Position = new(0, height, z), Height = height },
        };

    /// <summary>The floor is darkened under all of one model: a rug, or the wing of an L, is a model of its own.</summary>
    public FurnitureModel With(Action<ModelKit> build) =>
        this with
        {
            Apart = [.. Apart, ModelRecipe.Make($"furniture {Id} {Apart.Length}", build, Baking)],
        };

    /// <param name="swing">Degrees to each side; 0 goes round and round.</param>
    public FurnitureModel WithMoving(Action<ModelKit> build, Vector3 at, Vector3 axis, float swing, float period) =>
        this with
        {
            Moving = (ModelRecipe.Make($"furniture {Id} moving", build, Baking with { StandsOnGround = false }), at, axis, swing, period),
        };

    public Node MakeTemplate()
    {
        var node = new Node(Id) { Layer = Layers.Named(Furnishing.Layer) };
        Show(node, Model);
        node.Add<BoxCollider>(box => box.Fit(Bounds));
        foreach (var model in Apart)
            Show(new Node("Part", node) { Layer = node.Layer }, model);
        if (Light is { } light)
            new Node("Light", node) { LocalPosition = light.Position }.Add<LampSource>(lamp => (lamp.Light, lamp.Strength) = (light, 1));
        if (MattressTop is { } top)
            node.Add<FurnitureBedInteractable>(bed => bed.mattressTop = top);
        if (Moving is { } part)
            Show(new Node("Moving", node) { LocalPosition = part.At, Layer = node.Layer }, part.Model)
                .Add<MovingPart>(mover => (mover.axis, mover.swing, mover.period) = (part.Axis, part.Swing, part.Period));
        return node;
    }

    private static ModelRenderer Show(Node node, Model model) =>
        node.Add<ModelRenderer>(renderer => (renderer.Model, renderer.CastsShadow, renderer.Glow) = (model, false, 1));
}
