namespace Quarnby.Content;

/// <summary>Keeps a crane of the port at work: it shifts a container between the two stacks below it, well above everybody's head.</summary>
internal sealed class CraneHoist : Component
{
    /// <summary>Metres toward the water from the crane's middle.</summary>
    public const float SeaStackAt = 4.4f,
        LandStackAt = -3.4f;
    private const float Round = 48,
        Box = 2.6f,
        Lifted = 12;

    private static readonly Finish[] Paints = [Palette.Red, Palette.Teal, Palette.Blue, Palette.Cream];

    // By the second of a round: over to the land, the spreader up and down without the box, and the same on the way back.
    private static readonly EasedCurve Along = new((5, SeaStackAt), (10, LandStackAt), (29, LandStackAt), (34, SeaStackAt)),
        BoxHeight = new((0, 2 * Box), (6, Lifted), (9, Lifted), (15, Box), (24, Box), (30, Lifted), (33, Lifted), (39, 2 * Box)),
        Clearance = new((16, 0), (19.5f, 4), (23, 0), (40, 0), (43.5f, 4), (47, 0));
    private static readonly float[] SetDownAt = [15, 39];

    private Node _trolley = null!,
        _cables = null!,
        _spreader = null!,
        _box = null!;
    private float _second;

    /// <summary>Gives it a paint and a pace apart from its neighbours'.</summary>
    public int Number { get; set; }

    protected override void Created()
    {
        _trolley = Part(PortModels.Trolley);
        _cables = Part(PortModels.Cables);
        _spreader = Part(PortModels.Spreader);
        _box = Part(PortModels.Container.Model, Paints[Number % Paints.Length].Color);
        _second = Number * 17 % Round;
    }

    protected override void Started() => GameSfx.CreateLoop3D("workstation_loop", _spreader, 0.3f, 6, 35)?.Pitch = 0.6f + (0.04f * Number);

    protected override void Frame()
    {
        var before = _second;
        _second = (_second + Time.Delta) % Round;
        var (z, foot) = (Along.At(_second), BoxHeight.At(_second));
        var grip = foot + Box + Clearance.At(_second);
        _trolley.LocalPosition = _cables.LocalPosition = new(0, PortModels.Boom, z);
        _cables.LocalScale = new(1, PortModels.Boom - grip - 1, 1);
        _spreader.LocalPosition = new(0, grip, z);
        _box.LocalPosition = new(0, foot, z);
        foreach (var second in SetDownAt)
            if (before < second && second <= _second)
                GameSfx.Play3D("port_pack_load", _box.Position, 1, 8, 70);
    }

    private Node Part(Model model, Color? paint = null)
    {
        var part = new Node(model.Name, Node) { Layer = Layers.Named("Buildings") };
        part.Add<ModelRenderer>(r => (r.Model, r.Paint) = (model, paint));
        return part;
    }
}
