namespace Quarnby;

/// <summary>Holds what not every vehicle has.</summary>
public sealed class Veltra_OtherAddons : Veltra_Component
{
    private Veltra_FuelTank? _fuelTank;
    private Veltra_Nos? _nos;
    private Veltra_TrailerAttacher? _trailerAttacher;
    private Veltra_Limiter? _limiter;
    private Veltra_Exhausts? _exhausts;
    private Veltra_WheelBlur? _wheelBlur;
    private Veltra_BodyTilt? _bodyTilt;
    private Veltra_Visual_Dashboard? _dashboard;
    private Veltra_Recorder? _recorder;
    private Veltra_Exterior_Cameras? _cameras;

    public Veltra_FuelTank? FuelTank => Part(ref _fuelTank);
    public Veltra_Nos? Nos => Part(ref _nos);
    public Veltra_TrailerAttacher? TrailAttacher => Part(ref _trailerAttacher);
    public Veltra_Limiter? Limiter => Part(ref _limiter);
    public Veltra_Exhausts? Exhausts => Part(ref _exhausts);
    public Veltra_WheelBlur? WheelBlur => Part(ref _wheelBlur);
    public Veltra_BodyTilt? BodyTilt => Part(ref _bodyTilt);
    public Veltra_Visual_Dashboard? Dashboard => Part(ref _dashboard);
    public Veltra_Recorder? Recorder => Part(ref _recorder);
    public Veltra_Exterior_Cameras? ExteriorCameras => Part(ref _cameras);

    internal void Take(Veltra_Component part)
    {
        switch (part)
        {
            case Veltra_FuelTank tank:
                _fuelTank = tank;
                break;
            case Veltra_Nos nos:
                _nos = nos;
                break;
            case Veltra_TrailerAttacher attacher:
                _trailerAttacher = attacher;
                break;
            case Veltra_Limiter limiter:
                _limiter = limiter;
                break;
            case Veltra_Visual_Dashboard dashboard:
                _dashboard = dashboard;
                break;
            case Veltra_Recorder recorder:
                _recorder = recorder;
                break;
        }
    }

    private T? Part<T>(ref T? known)
        where T : Component => known.Live ?? (known = Veltra_TryGetComponentInChildren.Get<T>(Node));
}
