namespace Quarnby.Content;

/// <summary>Wind by day, crickets by night, and the surf near the shore. Where a zone has a sound of its own, they step back.</summary>
internal sealed class OpenAir : Component
{
    private const float BehindZones = 0.3f;
    private const float Surf = 0.5f,
        SurfFull = 30,
        SurfEnds = 230;
    private const float FadeSeconds = 3;

    private static readonly Curve Night = new(0, 1, 5, 1, 6.5f, 0, 19.5f, 0, 21.5f, 1, 24, 1);

    private SoundSource? _wind,
        _crickets,
        _surf;

    [JoinsGame]
    private static void AddTo(Scene scene) => scene.Add("Open air").Add<OpenAir>();

    protected override void Created()
    {
        _wind = AddBed("amb_steppe");
        _crickets = AddBed("amb_night");
        _surf = AddBed("amb_sea");
    }

    protected override void Frame()
    {
        if (SoundListener.Current is not { } listener)
            return;
        var night = Night.At((GameTimeManager.Instance?.DayFraction01 ?? 0.5f) * 24);
        var share = Maths.Lerp(1, BehindZones, AmbienceZone.Presence);
        Fade(_wind!, (1 - night) * share);
        Fade(_crickets!, night * share);
        Fade(_surf!, SurfAt(listener.Node.Position) * share);
    }

    private static float SurfAt(Vector3 place)
    {
        // Its last two points are corners of the map.
        var metres = Outline.DistanceToLine(WorldMap.Plan.Coast.AsSpan()[..^2], new(place.X, place.Z));
        return Surf * Maths.Clamp01((SurfEnds - metres) / (SurfEnds - SurfFull));
    }

    private SoundSource AddBed(string clip) =>
        new Node(clip, Node).Add<SoundSource>(s => (s.Clip, s.Loops, s.Volume) = (GameSfx.GetClip(clip), true, 0));

    private static void Fade(SoundSource bed, float goal)
    {
        bed.Volume = Maths.MoveTowards(bed.Volume, goal * GameSfx.SfxVolume, Time.RealDelta / FadeSeconds);
        if (bed.Volume == 0)
            bed.Stop();
        else if (!bed.IsPlaying)
            bed.Play();
    }
}
