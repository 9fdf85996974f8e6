namespace Quarnby.Content;

/// <summary>Shows from afar how a rig is doing: the jack nods while it runs, and the lamp on its post has a colour.</summary>
public sealed class RigLook : Component
{
    private static readonly Color Runs = Color.Hex("#45E07A"),
        WaitsForRoom = Color.Hex("#FFB52E"),
        Stands = Color.Hex("#FF4A38");

    public OilRigController? Rig;
    public PumpJack? Jack;
    public ModelRenderer? Beacon;
    public ParticleEmitter? Fumes;

    private Color? _shown;

    protected override void Started()
    {
        Beacon!.Glow = 1;
        Beacon.Get<LampSource>()!.Strength = 0.5f;
        Jack!.IsPumping = Rig!.IsRunning;
    }

    protected override void Frame()
    {
        var isRunning = Rig!.IsRunning;
        Jack!.IsPumping = isRunning;
        Fumes!.IsEmitting = isRunning;
        var color =
            !isRunning ? Stands
            : Rig.IsWaitingForRoom ? WaitsForRoom
            : Runs;
        if (color == _shown)
            return;
        _shown = color;
        Beacon!.Paint = color;
        var lamp = Beacon.Get<LampSource>()!;
        lamp.Light = lamp.Light with { Light = new Vector3(color.R, color.G, color.B) * 0.8f };
    }
}
