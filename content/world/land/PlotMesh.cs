namespace Quarnby.Content;

/// <summary>Paving with a clear edge on the plots where people work and shop. The drives belong to the roads: see <see cref="Frontage"/>.</summary>
internal static class PlotMesh
{
    private const float Kerb = 0.25f;
    private const float Cell = 4;

    // A hair above the verges, which reach under its kerb.
    private const float Above = 0.025f;

    private const float Sunk = 0.3f;

    private static readonly float[] SwitchAt = [60];

    /// <summary>The port is paved as a whole, and its plots need nothing of their own.</summary>
    public static bool IsPaved(Place place) =>
        GroundSurvey.KindOf(place) is GroundKind.Concrete or GroundKind.Asphalt && place.Kind != "trigger" && !Port.Holds(place.Position);

    public static Paving PavingOf(Place place) =>
        GroundSurvey.KindOf(place) == GroundKind.Asphalt ? Paving.Asphalt with { Driven = 0.9f }
        : place.Kind == "hall" ? Paving.Footway
        : place.Kind is "terminal" or "office" ? Paving.Concrete with { Driven = 0.9f }
        : Paving.Concrete;

    public static Model[] Make(GroundPaint paint) =>
        [
            .. WorldMap
                .Plan.Places.Where(IsPaved)
                .AsParallel()
                .AsOrdered()
                .Select(place => new Model(place.Id, [MakePlot(place, paint, Cell), MakePlot(place, paint, 4 * Cell)], SwitchAt)
                {
                    CoversGround = true,
                }),
        ];

    private static Mesh MakePlot(Place place, GroundPaint paint, float cell)
    {
        var skin = new GroundSkin(paint);
        float[] across = [-place.Width / 2, .. Cuts(place.Width - (2 * Kerb), cell), place.Width / 2];
        var front = place.Depth / 2;
        // Near the front the ground bends toward the road.
        float[] along = [-front, .. Cuts(place.Depth - (2 * Kerb), cell).Concat([front - 1.2f, front - 2.2f]).Order(), front];
        for (var i = 1; i < across.Length; i++)
        {
            for (var j = 1; j < along.Length; j++)
            {
                var isEdge = i == 1 || j == 1 || i == across.Length - 1 || j == along.Length - 1;
                var isDrivenOver = j == along.Length - 1 && IsOpen(place, (across[i - 1] + across[i]) / 2);
                var paving = isEdge && !isDrivenOver ? Paving.Kerb : PavingOf(place);
                skin.Quad(Corner(i - 1, j - 1), Corner(i - 1, j), Corner(i, j), Corner(i, j - 1));
                // Its front edge goes down into the ground: the road's steps differ from its own, and grass would show between.
                if (j == along.Length - 1)
                    skin.Quad(Corner(i, j, -Sunk), Corner(i, j), Corner(i - 1, j), Corner(i - 1, j, -Sunk));

                int Corner(int right, int ahead, float above = Above) =>
                    skin.Corner(place.Position + Vector3.Transform(new(across[right], 0, along[ahead]), place.Rotation), paving, above);
            }
        }
        return skin.ToMesh(place.Id);
    }

    /// <summary>Whether one drives from the road onto the plot there, where a kerb would lie in the way.</summary>
    private static bool IsOpen(Place place, float right)
    {
        if (place.Drive is { } drive && right > drive.Left && right < drive.Right)
            return true;
        var front = place.Position + Vector3.Transform(new(right, 0, place.Depth / 2), place.Rotation);
        return Land.ExactRoadEdgeAt(front) < Frontage.LeastVerge;
    }

    private static IEnumerable<float> Cuts(float length, float cell)
    {
        var count = Math.Max(1, (int)MathF.Round(length / cell));
        for (var i = 0; i <= count; i++)
            yield return (i * length / count) - (length / 2);
    }
}
