namespace Quarnby;

/// <summary>
/// What a vehicle has several of, looked up once a frame. An array stays the same one as long as nothing has changed.
/// </summary>
internal sealed class PartLists(Node vehicle)
{
    private static readonly List<Veltra_Component> Found = [];

    private long _lookedUpIn = -1;

    public Veltra_Differential[] Differentials = [];
    public Veltra_WheelCollider[] Wheels = [];
    public Veltra_Axle[] Axles = [],
        Powered = [],
        Braked = [],
        Steered = [],
        Handbraked = [];

    /// <summary>None with fewer than two axles.</summary>
    public Veltra_Axle? Front { get; private set; }
    public Veltra_Axle? Rear { get; private set; }

    public PartLists Now
    {
        get
        {
            if (_lookedUpIn != Time.FrameNumber)
                LookUp();
            return this;
        }
    }

    /// <summary>A part came in the middle of a frame.</summary>
    public void Forget() => _lookedUpIn = -1;

    private void LookUp()
    {
        _lookedUpIn = Time.FrameNumber;
        Found.Clear();
        vehicle.GetInChildren(Found, evenInactive: true);
        Take(ref Differentials, static _ => true);
        Take(ref Wheels, static _ => true);
        var axles = Axles;
        Take(ref Axles, static _ => true);
        if (axles != Axles)
            (Front, Rear) = Axles.Length > 1 ? (Axles.MaxBy(AheadOf), Axles.MinBy(AheadOf)) : default;
        Take(ref Powered, static a => a.isPower);
        Take(ref Braked, static a => a.isBrake);
        Take(ref Steered, static a => a.isSteer);
        Take(ref Handbraked, static a => a.isHandbrake);
    }

    private float AheadOf(Veltra_Axle axle) => vehicle.ToLocal((axle.leftWheelCollider.Live?.Node ?? axle.Node).Position).Z;

    private static void Take<T>(ref T[] known, Func<T, bool> fits)
        where T : Veltra_Component
    {
        var (count, isSame) = (0, true);
        foreach (var part in Found)
            if (part is T one && fits(one))
                isSame &= count < known.Length && known[count++] == one;
        if (!isSame || count != known.Length)
            known = [.. Found.OfType<T>().Where(fits)];
    }
}
