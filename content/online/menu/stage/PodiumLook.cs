namespace Quarnby.Content;

/// <summary>The chosen podium rises and its rim glows; a new skin comes in a puff of dust; the figure keeps an eye on the camera.</summary>
internal sealed class PodiumLook : Widget
{
    private const float Rise = 0.1f,
        RiseSeconds = 0.2f,
        GazeShare = 0.6f;
    private const int Puffs = 14;

    private static readonly Color Pale = Color.Hex("#9AA4B0");

    public CharacterPodium podium = null!;
    public CharacterSelectUI screen = null!;
    public ModelRenderer rim = null!;
    public ParticleEmitter dust = null!;

    private float _chosen;
    private bool _isDressed;

    protected override void Prepare() => Listen(podium.OnSkinShown, Puff);

    protected override void Frame()
    {
        _chosen = Maths.MoveTowards(_chosen, podium.IsSelected ? 1 : 0, Time.RealDelta / RiseSeconds);
        Node.Position = Node.Position with { Y = Rise * Maths.SmoothStep(0, 1, _chosen) };
        rim.Paint = Color.Lerp(screen.podiumClickDetector.Hovered == podium ? Color.White : Pale, Theme.Gold, _chosen);
        rim.Glow = _chosen * 0.2f;
        if (Camera.Main is { } camera && podium.characterModel.Get<Animator>() is { } figure)
            LookAt(figure, camera.Node.Position);
    }

    /// <summary>Not over the shoulder.</summary>
    private static void LookAt(Animator figure, Vector3 eye)
    {
        var ahead = Vector3.Dot(Vector3.Normalize(eye - figure.Node.Position), figure.Node.Forward);
        (figure.Gaze, figure.GazeShare) = (eye, GazeShare * Maths.SmoothStep(0.4f, 0.9f, ahead));
    }

    private void Puff()
    {
        if (_isDressed && Node.IsActive)
            dust.Emit(Puffs);
        _isDressed = true;
    }
}
