/*
 * Shows one node of the talent tree in a pane and passes button presses on. Init must supply the
 * panel before Show or any stepper press, since both go through it. Show looks the node up by
 * index, clears the optional pieces, hands over to the method for its kind and finally reveals the
 * stepper and action button. The Set helpers write the widgets, and SetAction also stores the kind
 * that HandleAction acts on at the next press.
 */
namespace Quarnby;

/// <summary>Tells of the selected node. It changes nothing itself: its buttons call the window.</summary>
public sealed partial class TalentTreeDetailUI : Widget
{
    /// <summary>A second tap on the action within so many seconds is ignored.</summary>
    private const float ActionPause = 0.5f;

    /// <summary>The window cuts it down to the room that is left.</summary>
    private const int MaxStep = 1000;

    /// <summary>
    /// Says what the action button does for the node on show. None hides it; the two VIP kinds open
    /// the same panel and differ in the source they pass.
    /// </summary>
    public enum ActionKind
    {
        None = 0,
        Choose = 1,
        OpenResearch = 2,
        VipScale = 3,
        VipCap = 4,
    }

    public Image iconImage = null!,
        kindChip = null!,
        stateChip = null!;
    public Label titleText = null!,
        branchText = null!,
        kindText = null!,
        stateText = null!,
        descText = null!,
        extraText = null!,
        hintText = null!;

    public Node stepperRoot = null!;
    /// <summary>
    /// Prepare listens to these buttons, so they must be assigned before it runs.
    /// </summary>
    public Button minusButton = null!,
        plusButton = null!,
        plusFiveButton = null!,
        maxButton = null!;
    public Label pendingText = null!;

    public Node barARoot = null!,
        barBRoot = null!;
    public Label barALabel = null!,
        barBLabel = null!;
    public Image barAFill = null!,
        barBFill = null!;

    public Button actionButton = null!;
    public Label actionButtonText = null!;

    public Color chooseTint = new(0.62f, 0.82f, 0.41f, 1);
    public Color gotoTint = new(0.39f, 0.66f, 1, 1);
    /// <summary>
    /// This and the next three tint the state chip. The kind colour marks nodes with no single
    /// branch, the hybrids and the centre; the last three colour the hint, and the good one also
    /// marks reached research levels.
    /// </summary>
    public Color doneColor = new(0.42f, 0.6f, 0.31f, 1);
    public Color availableColor = new(0.27f, 0.46f, 0.66f, 1);
    public Color pendingColor = new(0.95f, 0.65f, 0.2f, 1);
    public Color lockedColor = new(0.55f, 0.56f, 0.58f, 1);
    public Color kindColor = new(0.84f, 0.83f, 0.8f, 1);
    public Color subColor = new(0.36f, 0.37f, 0.39f, 1);
    public Color goodColor = new(0.3f, 0.55f, 0.22f, 1);
    public Color badColor = new(0.76f, 0.2f, 0.18f, 1);

    private TalentTreePanelUI _panel = null!;
    /// <summary>
    /// Null until Show first finds a node; HandleAction does nothing while it is.
    /// </summary>
    private TalentTreeNode? _def;
    private ActionKind _action;
    /// <summary>
    /// Measured on the real clock. Showing another node does not reset it, so the pause carries
    /// over.
    /// </summary>
    private double _actionLockedUntil;

    public int Index { get; private set; } = -1;

    protected override void Prepare()
    {
        Listen(minusButton.Clicked, () => Step(-1));
        Listen(plusButton.Clicked, () => Step(1));
        Listen(plusFiveButton.Clicked, () => Step(5));
        Listen(maxButton.Clicked, () => Step(MaxStep));
        Listen(actionButton.Clicked, HandleAction);
    }

    public void Init(TalentTreePanelUI panel) => _panel = panel;

    /// <summary>
    /// With a manager missing or an index outside the tree it returns before touching anything, so
    /// the previous node stays on show.
    /// </summary>
    public void Show(int nodeIndex)
    {
        if (TalentManager.Instance is not { } talents || ProfessionManager.Instance is not { } professions)
            return;
        if (TalentTree.Nodes.ElementAtOrDefault(nodeIndex) is not { } def)
            return;
        (Index, _def) = (nodeIndex, def);
        Clear();
        iconImage.ShowOrHide(TalentIcons.For(def.id));
        // The first payload that is set picks the method; only a profession is told by its kind,
        // and whatever remains is treated as the centre.
        if (def.skill is { } skill)
            ShowSkill(skill, talents, professions);
        else if (def.milestone is { } milestone)
            ShowOption(milestone, def.option, talents);
        else if (def.hybrid is { } hybrid)
            ShowHybrid(hybrid, talents);
        else if (def.kind == TalentTreeNodeKind.Profession)
            ShowProfession(def.profession, talents, professions);
        else
            ShowCenter(talents);
        // Only now: a button that is hidden for a moment loses the keyboard's selection.
        stepperRoot.IsActive = def.skill is not null;
        // Read after the method for the kind has run, because that is where the action is set.
        actionButton.Node.IsActive = _action != ActionKind.None;
    }

    /// <summary>
    /// Passes null when the node is not a skill.
    /// </summary>
    private void Step(int delta) => _panel.Step(_def?.skill, delta);

    private void HandleAction()
    {
        if (_def is null || _action == ActionKind.None || Time.RealNow < _actionLockedUntil)
            return;
        // Locked before the action runs. A press at 10.0 blocks others until 10.5, when a press
        // counts again.
        _actionLockedUntil = Time.RealNow + ActionPause;
        switch (_action)
        {
            case ActionKind.Choose:
                _panel.ChooseMilestone(Index);
                break;
            case ActionKind.OpenResearch:
                _panel.OpenResearchBranch(_def.profession);
                break;
            // Only the two VIP kinds get here, as None was turned away above.
            default:
                GameSfx.Play2D("ui_click");
                VipManager.OpenPanel(_action == ActionKind.VipScale ? TalentTreePanelUI.VipSourceScale : TalentTreePanelUI.VipSourceCap);
                break;
        }
    }

    /// <summary>
    /// Resets just what a node may leave unset. Stepper texts and buttons keep old values, which is
    /// harmless because the stepper is hidden for other nodes and rewritten for skills.
    /// </summary>
    private void Clear()
    {
        _action = ActionKind.None;
        (barARoot.IsActive, barBRoot.IsActive) = (false, false);
        extraText.ShowOrHide(null);
        hintText.ShowOrHide(null);
    }

    private void SetHeader(string title, string? branch, string kind, Color kindTint)
    {
        titleText.Text = title;
        branchText.ShowOrHide(branch);
        (kindText.Text, kindChip.Color) = (kind, kindTint);
    }

    private void SetState(string label, Color color) => (stateText.Text, stateChip.Color) = (label, color);

    /// <summary>
    /// A null hint hides the label.
    /// </summary>
    private void SetHint(string? hint, Color color)
    {
        hintText.ShowOrHide(hint);
        hintText.Color = color;
    }

    /// <summary>
    /// Turns on the bar that Clear turned off and clamps the fill, so a share of 1.5 shows as full.
    /// </summary>
    private void SetBarA(string label, float fraction, Color color)
    {
        (barARoot.IsActive, barALabel.Text) = (true, label);
        (barAFill.FillAmount, barAFill.Color) = (Maths.Clamp01(fraction), color);
    }

    private void SetBarB(string label, float fraction, Color color)
    {
        (barBRoot.IsActive, barBLabel.Text) = (true, label);
        (barBFill.FillAmount, barBFill.Color) = (Maths.Clamp01(fraction), color);
    }

    /// <summary>
    /// Does not reveal the button itself; Show does that from the stored action.
    /// </summary>
    private void SetAction(ActionKind action, string label, Color tint)
    {
        _action = action;
        actionButtonText.Text = label;
        actionButton.BaseColor = tint;
    }

    /// <summary>
    /// The two offers exclude each other through the scaling test: renewal while effects are
    /// scaled, a higher cap while they are not. If neither applies, the action stays as it was.
    /// </summary>
    private void ShowVipAction(TalentManager talents)
    {
        var tint = TalentTreePanelUI.VipButtonColor;
        if (talents.IsEffectScaled && TalentTreePanelUI.ShowsRenewVip(talents))
            SetAction(ActionKind.VipScale, Loc.GetOr("talent_vip_scale_btn", "Продлить VIP"), tint);
        else if (!talents.IsEffectScaled && talents.ShouldOfferVipCap())
            SetAction(ActionKind.VipCap, Loc.GetOr("talent_vip_cap_hint", "VIP: лимит {0}", talents.VipCap), tint);
    }
}
