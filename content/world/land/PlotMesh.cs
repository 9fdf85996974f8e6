namespace Quarnby.Content;

/// <summary>Paving with a clear edge on the plots where people work and shop, and the drive from each plot to its road.</summary>
internal static class PlotMesh
{
    private const float Kerb = 0.25f;
    private const float Cell = 4;

    // A hair above verges and ground, which lie level with it.
    private const float Above = 0.02f,
        DriveAbove = 0.035f;

    private static readonly float[] SwitchAt = [90];
    private static readonly Color Concrete = Color.Hex("#A39A89"),
        Asphalt = Color.Hex("#62625F"),
        Edge = Color.Hex("#C4BCAB"),
        Joint = Color.Hex("#8F8779");

    public static bool IsPaved(Place place) =>
        GroundSurvey.KindOf(place) is GroundKind.Concrete or GroundKind.Asphalt && place.Kind != "trigger";

    public static Model[] Make(GroundPaint paint) =>
        [
            .. WorldMap
                .Plan.Places.Where(IsPaved)
                .AsParallel()
                .AsOrdered()
                .Select(place => new Model(place.Id, [MakePlot(place, paint, Cell), MakePlot(place, paint, 4 * Cell)], SwitchAt)),
        ];

    private static Mesh MakePlot(Place place, GroundPaint paint, float cell)
    {
        var skin = new GroundSkin(paint);
        AddDrive(skin, place);
        AddPaving(skin, place, cell);
        return skin.ToMesh(place.Id);
    }

    private static void AddPaving(GroundSkin skin, Place place, float cell)
    {
        var isAsphalt = GroundSurvey.KindOf(place) == GroundKind.Asphalt;
        float[] across = [-place.Width / 2, .. Cuts(place.Width - (2 * Kerb), cell), place.Width / 2];
        float[] along = [-place.Depth / 2, .. Cuts(place.Depth - (2 * Kerb), cell), place.Depth / 2];
        for (var i = 1; i < across.Length; i++)
        {
            for (var j = 1; j < along.Length; j++)
            {
                var isEdge = i == 1 || j == 1 || i == across.Length - 1 || j == along.Length - 1;
                // Slabs of concrete are poured one by one, and no two dry alike.
                var color =
                    isEdge ? Edge
                    : isAsphalt ? Asphalt
                    : Color.Lerp(Concrete, Joint, 0.35f * Patches.Dice(i, j, place.Id.Length));
                Square(skin, place, color, across[i - 1], along[j - 1], across[i], along[j]);
            }
        }
    }

    private static IEnumerable<float> Cuts(float length, float cell)
    {
        var count = Math.Max(1, (int)MathF.Round(length / cell));
        for (var i = 0; i <= count; i++)
            yield return (i * length / count) - (length / 2);
    }

    /// <summary>Leads over the verge to the lay-by where trucks halt, and widens on the way.</summary>
    private static void AddDrive(GroundSkin skin, Place place)
    {
        const float splay = 0.8f;
        if (place.Drive is not { } drive)
            return;
        var color = GroundSurvey.KindOf(place) == GroundKind.Asphalt ? Asphalt : Concrete;
        var steps = Math.Max(1, (int)MathF.Ceiling((drive.Front - drive.Rear) / 2));
        for (var i = 0; i < steps; i++)
        {
            float near = i / (float)steps,
                far = (i + 1) / (float)steps;
            float rear = Maths.Lerp(drive.Rear - Kerb, drive.Front, near),
                front = Maths.Lerp(drive.Rear - Kerb, drive.Front, far);
            skin.Quad(
                On(drive.Left - (splay * near), rear),
                On(drive.Left - (splay * far), front),
                On(drive.Right + (splay * far), front),
                On(drive.Right + (splay * near), rear)
            );
        }

        int On(float right, float ahead) => Corner(skin, place, color, right, ahead, DriveAbove);
    }

    private static void Square(GroundSkin skin, Place place, Color color, float left, float rear, float right, float front) =>
        skin.Quad(
            Corner(skin, place, color, left, rear),
            Corner(skin, place, color, left, front),
            Corner(skin, place, color, right, front),
            Corner(skin, place, color, right, rear)
        );

    private static int Corner(GroundSkin skin, Place place, Color color, float right, float ahead, float above = Above) =>
        skin.Corner(place.Position + Vector3.Transform(new(right, 0, ahead), place.Rotation), color, above);
}
