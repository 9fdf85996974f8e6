namespace Quarnby.Content;

/// <summary>A lid that lies on the front of a hull, and the engine that shows when it is up or gone.</summary>
public sealed class BonnetModel
{
    private const float Lift = 0.012f,
        Sheet = 0.014f;

    private readonly Hull _hull;
    private readonly float _rear,
        _front,
        _share;

    /// <summary>Both in the vehicle's space.</summary>
    public Model Lid { get; }
    public Model Bay { get; }

    public Vector3 Hinge => _hull.OnTop(_rear, 0, Lift);
    public Bounds Bounds => Bounds.None.With(At(_rear, -1, Lift + Sheet)).With(At(_front, 1, 0));

    /// <param name="share">Of the hull's width.</param>
    internal BonnetModel(string vehicle, Hull hull, Finish paint, float rear, float front, float share)
    {
        (_hull, _rear) = (hull, rear);
        (_front, _share) = (front, share);
        Lid = ModelRecipe.Make(vehicle + "-bonnet", kit => BuildLid(kit, paint), Baking.Floating with { Levels = 1 });
        Bay = ModelRecipe.Make(vehicle + "-bay", BuildBay, Baking.Floating with { Levels = 1 }, vanishAt: 25);
    }

    private void BuildLid(ModelKit kit, Finish paint)
    {
        foreach (var sheet in Sheets(_rear, _front, -1, 1, Lift))
        {
            kit.Panel(paint, Sheet, sheet);
            kit.Panel(VehicleParts.Underside, 0.001f, [.. Enumerable.Reverse(sheet)]);
        }
    }

    /// <summary>All flat, for there is no room below the lid.</summary>
    private void BuildBay(ModelKit kit)
    {
        Lay(VehicleParts.Gap, 0, 1, -1, 1, 0.004f);
        Lay(Palette.Steel.Darker(0.6f), 0.12f, 0.74f, -0.36f, 0.36f, 0.007f);
        Lay(Palette.Red.Darker(0.7f), 0.18f, 0.68f, -0.14f, 0.14f, 0.01f);
        Lay(Palette.Steel, 0.84f, 0.92f, -0.7f, 0.7f, 0.007f);
        Lay(Palette.Cream.Darker(0.7f), 0.2f, 0.42f, 0.55f, 0.85f, 0.007f);

        void Lay(Finish finish, float from, float to, float left, float right, float thickness)
        {
            foreach (var sheet in Sheets(Maths.Lerp(_rear, _front, from), Maths.Lerp(_rear, _front, to), left, right, 0))
                kit.Panel(finish, thickness, sheet);
        }
    }

    /// <summary>Flat pieces, one between each two bends of the hull.</summary>
    private IEnumerable<Vector3[]> Sheets(float rear, float front, float left, float right, float lift)
    {
        float[] cuts = [rear, .. _hull.Top.Select(static t => t.Z).Where(z => z > rear && z < front), front];
        return cuts.Zip(cuts.Skip(1), (a, b) => new[] { At(a, left, lift), At(b, left, lift), At(b, right, lift), At(a, right, lift) });
    }

    private Vector3 At(float z, float across, float lift) => _hull.OnTop(z, across * _share, lift);
}
