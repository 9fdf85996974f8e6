namespace Quarnby.Engine;

/// <summary>The light that comes from all sides to a place, for batched copies that are lit by it instead of by the sky.</summary>
public static class LightProbes
{
    /// <summary>Raised when <see cref="Sample"/> was replaced.</summary>
    public static Signal Changed { get; } = new();

    /// <summary>The light of sky and ground at this hour, as the shaders blend it.</summary>
    public static Harmonics Ambient
    {
        get
        {
            var view = new ViewData();
            Daylight.Fill(ref view);
            var (sky, ground) = (view.SkyAmbient.AsVector3(), view.GroundAmbient.AsVector3());
            // Walls get a share of the ground's light that falls off with |y|; 13/16 − 15/16 y² comes nearest to that.
            var walls = ground * (0.35f * view.Sun.W);
            var light = new Harmonics();
            light.Set(0, (sky + ground + walls) / 2);
            light.Set(1, (sky - ground) / 2);
            light.Set(6, walls * (15f / 96));
            light.Set(8, walls * (15f / 32));
            return light;
        }
    }

    /// <summary>May be asked from several threads at once.</summary>
    public static Func<Vector3, Harmonics> Sample
    {
        get;
        set
        {
            field = value;
            Changed.Raise();
        }
    } = Everywhere;

    [AtStart(StartStage.Clean)]
    private static void Reset() => Sample = Everywhere;

    private static Harmonics Everywhere(Vector3 position) => Ambient;
}
