/*
 * Turns presses and releases into taps on podiums for characterSelectUI. Frame notes where a press
 * began, and Release measures from there and asks PodiumAt what lies below. SetClickEnabled stops
 * this and forgets the press.
 */
namespace Quarnby;

/// <summary>Tells the select screen which podium was tapped. A drag is no tap, nor is one on the interface.</summary>
public sealed class PodiumClickDetector : Widget
{
    private const float UsualDpi = 160;

    public Camera podiumCamera = null!;
    public CharacterSelectUI characterSelectUI = null!;
    public float maxRaycastDistance = 50;
    public int podiumLayerMask = Physics.AllLayers;
    public float tapMoveThresholdPixels = 40;

    private Vector2? _pressStartPos;

    public bool ClickEnabled { get; private set; } = true;

    /// <summary>The one that a click would choose now.</summary>
    public CharacterPodium? Hovered { get; private set; }

    protected override void Frame()
    {
        Hovered = ClickEnabled && Input.Device == InputDevice.KeyboardAndMouse ? PodiumAt(Input.MousePosition) : null;
        if (!ClickEnabled)
            return;
        for (var i = 0; i < Input.Pointers.Count; i++)
        {
            var pointer = Input.Pointers[i];
            // The press that closes a dialog ends after the dialog has gone.
            if (pointer.WasPressed)
                _pressStartPos = Interface.At(pointer.Position) is null ? pointer.Position : null;
            // Looked at after the press, so that a tap that starts and ends within one frame still
            // counts.
            if (pointer.WasReleased)
                Release(pointer);
        }
    }

    public void SetClickEnabled(bool isEnabled)
    {
        ClickEnabled = isEnabled;
        // Otherwise a press from before could become a tap on the first release after clicks are
        // enabled again.
        if (!isEnabled)
            _pressStartPos = null;
    }

    /// <summary>
    /// 40 pixels at 160 dpi are a quarter of an inch, and 320 dpi gives 80 pixels for the same way.
    /// A dpi of 0 leaves 40.
    /// </summary>
    public float GetTapThreshold() => tapMoveThresholdPixels * (Screen.Dpi > 0 ? Screen.Dpi / UsualDpi : 1);

    private void Release(Pointer pointer)
    {
        var isTap = !pointer.IsLost && _pressStartPos is { } start && Vector2.Distance(start, pointer.Position) <= GetTapThreshold();
        _pressStartPos = null;
        if (isTap && PodiumAt(pointer.Position) is { } podium)
            characterSelectUI.HandlePodiumTap(podium.CharacterIndex);
    }

    private CharacterPodium? PodiumAt(Vector2 pixel)
    {
        if (Interface.At(pixel) is not null)
            return null;
        var (from, direction) = podiumCamera.RayThrough(pixel);
        // The collider may sit below the podium's node, hence the search through the parents.
        return Physics.Raycast(from, direction, out var hit, maxRaycastDistance, podiumLayerMask)
            ? hit.Node.GetInParents<CharacterPodium>()
            : null;
    }
}
