namespace Quarnby.Content;

/// <summary>Sea birds that circle over a place, each on a round of its own, flapping now and gliding then.</summary>
internal sealed class Gulls : Component
{
    private static readonly Finish Feathers = Finish.Of("#F2EEE4"),
        Tips = Finish.Of("#6E7478");
    private static readonly Baking Flying = Baking.Floating with { SwitchAt = [30, 80, 200], DropShare = 0.15f };

    public static readonly Model Body = ModelRecipe.Make(
        "gull",
        static kit =>
        {
            kit.Ball(Vector3.Zero, new Vector3(0.13f, 0.12f, 0.38f), Feathers, 5);
            kit.Ball(new(0, 0.07f, 0.36f), new Vector3(0.08f, 0.08f, 0.12f), Feathers, 4);
            kit.Box(new(0, 0.05f, 0.5f), new(0.04f, 0.04f, 0.12f), Palette.Yellow, 0);
            kit.Box(new(0, 0, -0.42f), new(0.2f, 0.03f, 0.22f), Feathers, 0);
        },
        Flying
    );

    /// <summary>The right one, hanging on its shoulder; turned round it is the left one.</summary>
    public static readonly Model Wing = ModelRecipe.Make(
        "gull wing",
        static kit =>
        {
            kit.Plate(
                Feathers,
                Facing.Up,
                0.035f,
                0,
                new(0, -0.15f),
                new(0, 0.13f),
                new(0.45f, 0.2f),
                new(0.8f, 0.1f),
                new(0.78f, -0.05f),
                new(0.45f, -0.08f)
            );
            kit.Plate(Tips, Facing.Up, 0.03f, 0, new(0.78f, -0.05f), new(0.8f, 0.1f), new(1.18f, -0.14f));
        },
        Flying
    );

    public int Count { get; set; } = 5;
    public float Radius { get; set; } = 22;

    private readonly List<(Node Bird, Node Right, Node Left)> _birds = [];
    private float _time,
        _criesAt = 3;

    protected override void Activated()
    {
        while (_birds.Count < Count)
        {
            var bird = new Node("Gull", Node) { LocalScale = new(1.25f) };
            bird.Add<ModelRenderer>(static r => (r.Model, r.CastsShadow) = (Body, false));
            _birds.Add((bird, AddWing(bird), AddWing(bird)));
        }
    }

    protected override void Frame()
    {
        _time += Time.Delta;
        for (var i = 0; i < _birds.Count; i++)
            Fly(i);
        if (_time < _criesAt || _birds.Count == 0)
            return;
        GameSfx.Play3D("gull", _birds[Chance.Range(0, _birds.Count)].Bird.Position, 1, 10, 120);
        _criesAt = _time + Chance.Range(5f, 24);
    }

    private void Fly(int i)
    {
        var (bird, right, left) = _birds[i];
        var round = Radius * (0.6f + (0.22f * (i % 4)));
        var angle = (_time * 7.5f / round) + (i * 2.4f);
        var (sin, cos) = MathF.SinCos(angle);
        var height = 3.5f * MathF.Sin((_time * 0.21f) + (i * 1.7f));
        bird.SetLocalPlace(new(cos * round, height + (i * 0.8f), -sin * round), Maths.FromAngles(0, 180 + (angle * Maths.ToDegrees), -22));
        // They beat their wings for a while and glide for a while.
        var effort = Maths.SmoothStep(-0.2f, 0.4f, MathF.Sin((_time * 0.55f) + (i * 2.1f)));
        var beat = 6 + (30 * effort * MathF.Sin((_time * 11) + i));
        right.LocalRotation = Maths.FromAngles(0, 0, beat);
        left.LocalRotation = Maths.FromAngles(0, 180, beat);
    }

    private static Node AddWing(Node bird)
    {
        var wing = new Node("Wing", bird);
        wing.Add<ModelRenderer>(static r => (r.Model, r.CastsShadow) = (Wing, false));
        return wing;
    }
}
