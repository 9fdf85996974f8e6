/*
 * Toggles the valve of one refinery line and turns a wheel to match. The lock reason, required
 * level and valve state form the value from which BuildPrompt picks its text. Interact asks the
 * refinery to toggle and explains a refusal. The wheel isn't driven by the click: Frame compares
 * it with the line's valve state, so it also follows changes made elsewhere.
 */
using static Quarnby.RefineryController;

namespace Quarnby;

/// <summary>The hand wheel that opens and closes a line.</summary>
public sealed class RefineryValveInteractable : RefineryPoint<(LockReason Lock, int Level, bool IsOpen)>
{
    public RefineryController? refinery;
    public ResourceType product = ResourceType.Gasoline;
    public Node? wheel,
        openIndicator;
    public float wheelOpenAngle = 180,
        wheelTurnSpeed = 360;

    private float _wheelAngle;

    public RefineryLine? Line => refinery.Live?.GetLine(product);
    public override bool IsAvailable => Line is not null;

    /// <summary>
    /// Availability is tested first, because the other cases need both a refinery and a line.
    /// </summary>
    public override InteractionIcon PromptIcon =>
        !IsAvailable ? InteractionIcon.Blocked
        : refinery!.IsLineUnlocked(Line) ? IconOr(InteractionIcon.Transfer)
        : InteractionIcon.Locked;

    /// <summary>
    /// The lock reason is evaluated first and fills level, which the second element then reads.
    /// Needs a line to be present.
    /// </summary>
    protected override (LockReason Lock, int Level, bool IsOpen) Shown =>
        (refinery!.GetLockReason(Line!.recipe, out var level), level, IsOpen);

    private bool IsOpen => Line is { valveOpen: true };

    protected override void Created() => refinery ??= this.FindOwner<RefineryController>("задвижка не работает");

    /// <summary>
    /// An unlimited step puts the wheel at its place at once, so a valve that starts open doesn't
    /// visibly turn.
    /// </summary>
    protected override void Started() => Turn(float.MaxValue);

    /// <summary>
    /// At 360 degrees a second, the full 180 take half a second.
    /// </summary>
    protected override void Frame() => Turn(wheelTurnSpeed * Time.Delta);

    public override void Interact(PlayerInteraction player)
    {
        if (IsAvailable && !refinery!.ToggleValve(Line))
            Explain();
    }

    protected override string BuildPrompt((LockReason Lock, int Level, bool IsOpen) shown)
    {
        var name = ResourceWarehouse.NameOf(product);
        // The locks come before the open state, so a locked line shows its requirement even if its
        // valve is open.
        return shown switch
        {
            { Lock: LockReason.Research } => Loc.GetOr("refinery_valve_locked_research", "Нужно исследование: {0}", name),
            { Lock: LockReason.Level } => Loc.GetOr("conveyor_locked_prompt", "Нужен уровень {0}", shown.Level),
            { IsOpen: true } => Loc.GetOr("refinery_valve_close_prompt", "Закрыть задвижку: {0}", name),
            _ => Loc.GetOr("refinery_valve_open_prompt", "Открыть задвижку: {0}", name),
        };
    }

    private void Turn(float most)
    {
        // Set before the early return below, so the indicator is kept right even while the wheel
        // rests.
        openIndicator.Live?.IsActive = IsOpen;
        var target = IsOpen ? wheelOpenAngle : 0;
        if (_wheelAngle == target)
            return;
        _wheelAngle = Maths.MoveTowards(_wheelAngle, target, most);
        wheel.Live?.LocalRotation = Maths.Yaw(_wheelAngle);
    }
}
