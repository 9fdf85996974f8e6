namespace Quarnby.Content;

/// <summary>The character screen's camera: it stays with the selected podium, and a drag turns the figure instead of the view.</summary>
internal sealed class CharacterCloseUp : Widget
{
    private const int Priority = 30;
    private const float DegreesPerScreenWidth = 720,
        GlideRate = 14;

    /// <summary>From the podium's foot.</summary>
    private static readonly Vector3 Eye = new(0.72f, 1.3f, -6.2f),
        Aim = new(0.72f, 0.96f, 0);

    public CharacterSelectUI screen = null!;
    public MenuCameraOrbit orbit = null!;

    private PointerDrag _drag;
    private float _turn;

    private CharacterPodium Podium => screen.characterPodiums[Math.Max(0, screen.cameraDirector.FocusedIndex)];
    private Vector3 Place => Podium.Node.Position with { Y = 0 } + Eye;

    protected override void Prepare()
    {
        Node.Rotation = Maths.LookRotation(Aim - Eye);
        Listen(screen.characterScreen.OnOpened, Begin);
        Listen(screen.characterScreen.OnClosed, End);
    }

    protected override void Frame()
    {
        Node.Position = Vector3.Lerp(Node.Position, Place, Maths.EaseShare(GlideRate, Time.RealDelta));
        if (!screen.characterScreen.IsOpen || !screen.podiumClickDetector.ClickEnabled)
            return;
        _turn -= ((_drag.Read() ?? MenuCameraOrbit.StickDrag())?.X ?? 0) * DegreesPerScreenWidth;
        Podium.ModelTransform.LocalRotation = Maths.Yaw(_turn);
    }

    private void Begin()
    {
        Get<VirtualCamera>()!.Priority = Priority;
        orbit.SetOrbitEnabled(false);
    }

    private void End()
    {
        Get<VirtualCamera>()!.Priority = -1;
        orbit.SetOrbitEnabled(true);
        _turn = 0;
        foreach (var podium in screen.characterPodiums)
            podium.ModelTransform.LocalRotation = Quaternion.Identity;
    }
}
