namespace Quarnby.Content;

/// <summary>Fades a part of the HUD that would cover the dials in the view from the cabin, unless a cursor or a finger may want it.</summary>
public sealed class ClearsDials : Component
{
    private const float ShownSeconds = 2,
        FadeSeconds = 0.3f;

    /// <summary>They bring it back for a moment.</summary>
    public Key[] OwnKeys = [];

    private AlphaGroup _group = null!;
    private float _shownFor;

    private static bool CoversDials =>
        Input.IsCursorLocked
        && CarEnterExit.CurrentDrivenCar is not null
        && Veltra_SceneManager.Instance.activePlayerCamera is { cameraMode: CameraMode.FPS };

    protected override void Created() => _group = Add<AlphaGroup>();

    protected override void Frame()
    {
        _shownFor = !CoversDials || Array.Exists(OwnKeys, Input.IsHeld) ? 0 : _shownFor + Time.RealDelta;
        _group.Alpha = 1 - Maths.Clamp01((_shownFor - ShownSeconds) / FadeSeconds);
    }
}
