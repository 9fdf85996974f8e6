/*
 * Draws one node of the talent tree and reports clicks by index. Bind comes first, since it sets
 * the node, its colours and its title; after that the Show method matching the node's kind draws
 * its state. Each Show method passes its values to Changed and leaves at once if they equal the
 * last drawn ones. Bind and deactivation forget those values, so the next Show draws in full.
 * Parts a kind lacks are null and are skipped.
 */
namespace Quarnby;

/// <summary>One round button of the talent tree. Its kind decides which of the optional parts it has.</summary>
public sealed class TalentTreeNodeUI : Widget, IShowsState
{
    /// <summary>
    /// With 120 free points the badge shows 99.
    /// </summary>
    private const int MostFreeShown = 99;

    public enum OptionState
    {
        /// <summary>Below the milestone's threshold, or suppressed.</summary>
        Locked = 0,
        Open = 1,
        Chosen = 2,

        /// <summary>Its twin was chosen.</summary>
        Other = 3,
    }

    public Button button = null!;
    public Image background = null!,
        frame = null!,
        iconImage = null!;
    public Node selectedFrame = null!,
        hoverFrame = null!;
    public Image? ringFill,
        ringPending,
        halfA,
        halfB;
    public Node? countBadge,
        alertBadge,
        lockIcon,
        soonBadge;
    public Label? countText,
        alertText,
        titleText,
        stateText;
    public Rectangle? labelRoot;
    /// <summary>
    /// Keeps title and state readable even when SetLabelMode is told the view is not near.
    /// </summary>
    public bool labelAlways;

    public Color openColor = new(0.96f, 0.94f, 0.89f, 1);
    public Color maxedColor = new(1, 0.79f, 0.31f, 1);
    public Color lockedColor = new(0.3f, 0.34f, 0.4f, 1);
    public Color titleColor = new(0.94f, 0.9f, 0.82f, 1);
    public Color titleLockedColor = new(0.52f, 0.58f, 0.64f, 1);
    public Color stateColor = new(0.94f, 0.9f, 0.82f, 1);
    public Color pendingColor = new(0.96f, 0.71f, 0.27f, 1);
    /// <summary>
    /// Share of the way from the accent to white for the pending ring: 0 keeps the accent, 1 gives
    /// white.
    /// </summary>
    public float pendingRingLighten = 0.55f;
    public float lockedIconAlpha = 0.4f;
    public float hybridOffAlpha = 0.35f;

    private TalentTreeNode _def = null!;
    private Action<int>? _onClick;
    private Color _accent = Color.White;
    /// <summary>
    /// Set while the node is meant to pulse; PlayPunch checks it too.
    /// </summary>
    private Tween? _pulse;

    /// <summary>What was drawn last: drawing the same again costs nothing.</summary>
    private (int, int, int, bool)? _shown;

    public int Index { get; private set; } = -1;
    public Rectangle Rect => Node.Rect;

    protected override void Prepare() => Listen(button.Clicked, HandleClick);

    protected override void Deactivated()
    {
        // Forgetting the last values makes the next Show redraw, which also restarts the pulse of
        // an open option.
        _shown = null;
        SetPulsing(false);
    }

    /// <summary>
    /// Relies on the payload matching the kind, so a skill node must carry its skill. The centre
    /// has no title and gets an empty one.
    /// </summary>
    public static string TitleOf(TalentTreeNode def) =>
        def.kind switch
        {
            TalentTreeNodeKind.Profession => ProfessionUtil.LocalizedName(def.profession),
            TalentTreeNodeKind.Skill => TalentCatalog.NodeName(def.skill!),
            TalentTreeNodeKind.Option => TalentCatalog.OptionName(def.Option!),
            TalentTreeNodeKind.Hybrid => TalentCatalog.HybridName(def.hybrid!),
            _ => "",
        };

    /// <summary>
    /// Colours A and B tint the two halves and matter only to nodes that have them. Clearing the
    /// last drawn values forces a redraw, so a reused button does not keep the look of its former
    /// node.
    /// </summary>
    public void Bind(TalentTreeNode def, int index, Action<int>? onClick, Color accent, Color colorA, Color colorB)
    {
        (_def, Index, _onClick) = (def, index, onClick);
        (_accent, _shown) = (accent, null);
        titleText.Show(TitleOf(def));
        TalentIcons.Apply(iconImage, def.id);
        // Takes the accent's hue but keeps the frame's own alpha.
        frame.Color = accent.WithAlpha(frame.Color.A);
        ringFill?.Color = accent;
        ringPending?.Color = Color.Lerp(accent, Color.White, pendingRingLighten);
        halfA?.Color = colorA;
        halfB?.Color = colorB;
        // The threshold text is written just here; ShowOption later changes only its colour.
        if (def.milestone is { } milestone)
            stateText.Show(Loc.GetOr("talent_milestone_title", "Веха {0}", milestone.threshold));
    }

    public void ShowSkill(int rank, int pending, bool soon)
    {
        if (!Changed(rank, pending, 0, soon))
            return;
        var (cap, total) = (_def.skill!.cap, rank + pending);
        // The pending ring runs to the total, not just the staged part: rank 4 with 2 pending of
        // 10 gives 0.4 and 0.6, so the difference is what shows as staged. A cap below 1 leaves
        // both empty and avoids dividing by zero.
        SetRings(cap < 1 ? 0 : (float)rank / cap, cap < 1 ? 0 : (float)total / cap);
        SetLit(!soon, total < cap ? openColor : maxedColor);
        soonBadge?.IsActive = soon;
        SetCount(pending > 0 ? $"+{pending}" : null);
        stateText.Show($"{total} / {cap}", pending > 0 ? pendingColor : stateColor);
    }

    public void ShowOption(OptionState state, bool soon)
    {
        if (!Changed((int)state, 0, 0, soon))
            return;
        var isLit = state is OptionState.Open or OptionState.Chosen;
        SetLit(isLit, state == OptionState.Chosen ? _accent : openColor);
        // An option whose twin was taken does not announce that it comes later.
        soonBadge?.IsActive = soon && state != OptionState.Other;
        lockIcon?.IsActive = state == OptionState.Locked;
        SetAlert(state == OptionState.Open ? "!" : null);
        stateText?.Color = isLit ? stateColor : titleLockedColor;
        // Only an option waiting for a choice pulses; every other state ends it.
        SetPulsing(state == OptionState.Open);
    }

    public void ShowHybrid(bool active, int spentA, int spentB, int threshold, bool soon)
    {
        // The sign of the threshold carries the active flag, because the key has room for three
        // numbers: 20 when active, -20 when not. This needs a threshold above zero.
        if (!Changed(spentA, spentB, active ? threshold : -threshold, soon))
            return;
        SetLit(active, openColor);
        SetAlpha(halfA, active ? 1 : hybridOffAlpha);
        SetAlpha(halfB, active ? 1 : hybridOffAlpha);
        soonBadge?.IsActive = soon && !active;
        stateText.Show($"{spentA}/{threshold} · {spentB}/{threshold}", active ? stateColor : titleLockedColor);
    }

    public void ShowProfession(int level, float exp01, int freePoints, bool soon)
    {
        // Experience enters the key in thousandths, so a change too small to see causes no redraw.
        if (!Changed(level, Thousandths(exp01), freePoints, soon))
            return;
        SetRings(soon ? 0 : exp01, 0);
        SetLit(!soon, openColor);
        soonBadge?.IsActive = soon;
        // The alert badge counts free points, while the count badge below holds the level; a null
        // hides either one.
        SetAlert(!soon && freePoints > 0 ? $"{Math.Min(freePoints, MostFreeShown)}" : null);
        SetCount(soon ? null : $"{level}");
        if (soon)
            stateText.Show(Loc.GetOr("talent_soon", "скоро"), titleLockedColor);
        else
            stateText.Show(Loc.GetOr("talent_level_fmt", "ур. {0}", level), stateColor);
    }

    public void ShowCenter(int playerLevel, float spent01)
    {
        if (!Changed(playerLevel, Thousandths(spent01), 0, false))
            return;
        SetRings(spent01, 0);
        SetLit(true, openColor);
        SetCount($"{playerLevel}");
    }

    public void SetSelected(bool on) => selectedFrame.IsActive = on;

    /// <summary>
    /// The scale is written only when it really differs, as this may be called often while the view
    /// zooms.
    /// </summary>
    public void SetLabelMode(bool near, float scale)
    {
        titleText?.IsEnabled = near || labelAlways;
        stateText?.IsEnabled = near || labelAlways;
        if (labelRoot is not null && !Maths.Approximately(labelRoot.Scale.X, scale))
            labelRoot.Zoom(scale);
    }

    /// <summary>
    /// Skipped during a pulse, since both animate the scale of the same rect.
    /// </summary>
    public void PlayPunch()
    {
        if (_pulse is null)
            Rect.Punch(0.18f, 0.4f);
    }

    void IShowsState.Show(ControlState state) => hoverFrame.IsActive = state is ControlState.Hovered or ControlState.Pressed;

    /// <summary>
    /// Clamps first, so the result is 0 to 1000: 0.4567 gives 457.
    /// </summary>
    private static int Thousandths(float share) => (int)MathF.Round(Maths.Clamp01(share) * 1000);

    private static void SetAlpha(Image? image, float alpha) => image?.Color = image.Color.WithAlpha(alpha);

    private void HandleClick() => _onClick?.Invoke(Index);

    /// <summary>
    /// Also stores the new values, so call it once per draw: a second call with the same numbers
    /// returns false. After Bind the stored key is null and the first call returns true.
    /// </summary>
    private bool Changed(int a, int b, int c, bool soon)
    {
        var isNew = _shown != (a, b, c, soon);
        _shown = (a, b, c, soon);
        return isNew;
    }

    /// <summary>
    /// An unlit node ignores the given colour: background, icon and title all take their locked
    /// look.
    /// </summary>
    private void SetLit(bool isLit, Color litColor)
    {
        background.Color = isLit ? litColor : lockedColor;
        SetAlpha(iconImage, isLit ? 1 : lockedIconAlpha);
        titleText?.Color = isLit ? titleColor : titleLockedColor;
    }

    private void SetRings(float filled, float pending)
    {
        ringFill?.FillAmount = Maths.Clamp01(filled);
        ringPending?.FillAmount = Maths.Clamp01(pending);
    }

    /// <summary>
    /// Null hides the badge and empties its text; the alert works the same way.
    /// </summary>
    private void SetCount(string? text)
    {
        countBadge?.IsActive = text is not null;
        countText.Show(text ?? "");
    }

    private void SetAlert(string? text)
    {
        alertBadge?.IsActive = text is not null;
        alertText.Show(text ?? "");
    }

    private void SetPulsing(bool pulses)
    {
        if (pulses)
            _pulse ??= Rect.ScaleTo(1.1f, 0.6f, from: 1).With(Ease.InOutSine).Forever();
        else if (_pulse is not null)
        {
            _pulse = null;
            Rect.ScaleTo(1, 0, from: 1);
        }
    }
}
