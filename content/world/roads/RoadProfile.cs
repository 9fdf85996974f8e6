namespace Quarnby.Content;

/// <summary>What lies across a road, from its middle to the ground beside it. All kinds share the same lines, so that they join.</summary>
internal static class RoadProfile
{
    /// <summary>Junctions pave everything up to here, counted from the edge.</summary>
    public const float PavedTo = -0.55f;

    /// <summary>From this level on roads have no lines and kerbs.</summary>
    public const int Plain = 2;

    public static readonly Color Asphalt = Color.Hex("#4F4F50"),
        Track = Color.Hex("#575656"),
        Paint = Color.Hex("#E9E3D2");
    private static readonly Color Shoulder = Color.Hex("#7D705E"),
        Bay = Color.Hex("#545454");

    private static readonly float[] Tracks = [Paving.LineReach, 0.9f, 1.75f, 2.6f];

    /// <summary>How many of the strips beside the lane are driven on; the others are the verge.</summary>
    public static int DrivenStrips(int level) => level >= Plain ? 1 : 2;

    /// <summary>The strips beside the driven lane.</summary>
    public static RoadStrip[] Beside(RoadKind kind, bool hasFootway, int level)
    {
        // From this far nobody tells a verge from the ground.
        if (level > Plain)
            return [new(new(RoadAnchor.Lane, PavedTo, Track), new(RoadAnchor.Edge, 0.4f, Track))];
        if (level == Plain)
        {
            var border = hasFootway ? Paving.Footway.Color : Shoulder;
            return
            [
                new(new(RoadAnchor.Lane, PavedTo, Track), new(RoadAnchor.Edge, -0.1f, Track)),
                new(new(RoadAnchor.Edge, -0.1f, border), new(RoadAnchor.Edge, 2.6f, null, Sunk: 0.3f)),
            ];
        }
        RoadStrip[] edge = hasFootway
            ?
            [
                Strip(RoadAnchor.Edge, -0.1f, 0.12f, Paving.Kerb, Paving.Kerb),
                Strip(RoadAnchor.Edge, 0.12f, 1.9f, Paving.Footway, Paving.Footway),
                Strip(RoadAnchor.Edge, 1.9f, 2.6f, null, null),
            ]
            :
            [
                Strip(RoadAnchor.Edge, -0.1f, 0.5f, Shoulder, Shoulder),
                Strip(RoadAnchor.Edge, 0.5f, 1.9f, Shoulder, null),
                Strip(RoadAnchor.Edge, 1.9f, 2.6f, null, null),
            ];
        return
        [
            Strip(RoadAnchor.Lane, PavedTo, PavedTo + Paving.LineReach, AtLine(kind), Asphalt),
            new(new(RoadAnchor.Lane, PavedTo + Paving.LineReach, Asphalt), new(RoadAnchor.Edge, -0.1f, Bay)),
            .. edge,
            new(new(RoadAnchor.Edge, 2.6f, null), new(RoadAnchor.Edge, 3.4f, null, Sunk: 0.8f)),
        ];
    }

    /// <summary>The lane itself, with the paler tracks that wheels leave.</summary>
    public static RoadStrip[] Lane(RoadKind kind, int level)
    {
        if (level >= Plain)
            return [new(new(RoadAnchor.Middle, 0, Track), new(RoadAnchor.Lane, PavedTo, Track))];
        var besideLine = new RoadLine(RoadAnchor.Lane, PavedTo - Paving.LineReach, Asphalt);
        var line = new RoadStrip(besideLine, new(RoadAnchor.Lane, PavedTo, AtLine(kind)));
        if (level > 0)
            return [new(new(RoadAnchor.Middle, Tracks[0], Track), besideLine), line];
        return
        [
            Strip(RoadAnchor.Middle, Tracks[0], Tracks[1], Asphalt, Track),
            Strip(RoadAnchor.Middle, Tracks[1], Tracks[2], Track, Asphalt),
            Strip(RoadAnchor.Middle, Tracks[2], Tracks[3], Asphalt, Track),
            new(new(RoadAnchor.Middle, Tracks[3], Track), besideLine),
            line,
        ];
    }

    /// <summary>Only main roads have a line along their edge.</summary>
    private static Paving AtLine(RoadKind kind) => kind == RoadKind.Main ? new Paving(Asphalt).WithLine() : Asphalt;

    /// <summary>The corners of a junction at the mouth of a road, from its left lane edge to the right one.</summary>
    public static IEnumerable<(float Right, Color Color)> AcrossMouth(float halfWidth)
    {
        yield return (-halfWidth - PavedTo, Asphalt);
        for (var i = Tracks.Length - 1; i > 0; i--)
            yield return (-Tracks[i], i == 2 ? Asphalt : Track);
        yield return (-Tracks[0], Asphalt);
        for (var i = 0; i < Tracks.Length; i++)
            yield return (Tracks[i], i is 0 or 2 ? Asphalt : Track);
        yield return (halfWidth + PavedTo, Asphalt);
    }

    public static RoadStrip Strip(RoadAnchor anchor, float inner, float outer, Paving? innerPaving, Paving? outerPaving) =>
        new(new(anchor, inner, innerPaving), new(anchor, outer, outerPaving));
}
