/*
 * Paints crossings and halt lines onto a junction's skin. Add decides for each mouth what it
 * needs, and everything ends up as rectangles measured from the mouth's edge: aside to the right
 * and outward along the road, with negative values to the left.
 */
namespace Quarnby.Content;

/// <summary>Paint at the mouths of a junction: where to halt, and where people cross.</summary>
internal static class RoadMarkings
{
    // A hair above the asphalt.
    private const float Above = 0.012f;
    private const float Bar = 0.5f,
        Gap = 0.55f,
        CrossingLength = 2.8f,
        LineWidth = 0.35f;

    public static void Add(GroundSkin skin, Crossing crossing)
    {
        if (crossing.Mouths.Length < 3)
            return;
        foreach (var mouth in crossing.Mouths)
        {
            var isTown = mouth.Section.Path.Road.Kind == RoadKind.Town;
            if (isTown)
                AddCrossing(skin, mouth);
            // In town the halt line starts at 4 metres, 0.9 behind the bars, which end at 3.1.
            // Elsewhere it marks roads without a continuation, such as the stem of a T.
            if (isTown || !GoesStraightOn(crossing, mouth))
                AddHaltLine(skin, mouth, isTown ? CrossingLength + 1.2f : 0.4f);
        }
    }

    /// <summary>
    /// Below -0.9 the two lie within about 26 degrees of opposite. A mouth can't match itself, as
    /// its own product is 1.
    /// </summary>
    private static bool GoesStraightOn(Crossing crossing, RoadMouth mouth) =>
        Array.Exists(crossing.Mouths, other => Vector3.Dot(other.Outward, mouth.Outward) < -0.9f);

    private static void AddCrossing(GroundSkin skin, RoadMouth mouth)
    {
        var end = mouth.RightWidth + RoadProfile.PavedTo;
        // A bar starts every 1.05 metres, and one that would reach the right edge is left out.
        for (var right = 0.2f - mouth.LeftWidth - RoadProfile.PavedTo; right + Bar < end; right += Bar + Gap)
            AddRectangle(skin, mouth, right, right + Bar, 0.3f, 0.3f + CrossingLength);
    }

    /// <summary>Across the lane of those who arrive, which lies on the left seen outward.</summary>
    private static void AddHaltLine(GroundSkin skin, RoadMouth mouth, float outward) =>
        AddRectangle(skin, mouth, -mouth.LeftWidth - RoadProfile.PavedTo, -0.2f, outward, outward + LineWidth);

    private static void AddRectangle(GroundSkin skin, RoadMouth mouth, float left, float right, float near, float far)
    {
        // Clockwise seen from above, like the quads of the road itself.
        skin.Quad(On(left, near), On(left, far), On(right, far), On(right, near));

        int On(float aside, float outward) => skin.Corner(mouth.EdgeAt(aside) + (mouth.Outward * outward), RoadProfile.Paint, Above);
    }
}
