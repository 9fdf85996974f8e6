/*
 * Draws one customer from a view that the caller fills in, and reports taps with the id of the
 * customer shown last. Bind sets the receiver and Show may be called again at any time, also for
 * another customer. The row remembers whether it was shown as chosen, so only a change of that
 * moves the body.
 */
namespace Quarnby;

/// <summary>A customer in the board's column. The chosen one slides toward his offers.</summary>
public sealed class ContractCustomerRowUI : Widget
{
    public readonly record struct View(ContractNPCData Data, string Status, Color StatusColor)
    {
        public bool Selected { get; init; }
        public bool Locked { get; init; }

        /// <summary>Below 0: no bar.</summary>
        public float Progress01 { get; init; } = -1;
        public int BadgeCount { get; init; }
    }

    public Button button = null!;
    public Rectangle body = null!;
    public Node selectedFrame = null!;
    public AlphaGroup contentGroup = null!;
    public Image portraitImage = null!;
    public Label nameText = null!;
    public Label statusText = null!;
    public Node progressRoot = null!;
    public Image progressFill = null!;
    public Node badgeRoot = null!;
    public Label badgeText = null!;
    public Node lockIcon = null!;
    public float lockedAlpha = 0.55f;
    public float selectedShift = 18;
    public float shiftDuration = 0.15f;

    private Action<string>? _onClick;
    /// <summary>
    /// Null until the first Show, which places the body without a slide.
    /// </summary>
    private bool? _shownSelected;

    public string NpcId { get; private set; } = "";

    /// <summary>
    /// Only X depends on the choice; Y stays wherever the layout has put it.
    /// </summary>
    private Vector2 Rest => body.Position with { X = _shownSelected == true ? selectedShift : 0 };

    protected override void Prepare()
    {
        button.BaseColor = Theme.PaperCard;
        // Reads the handler and the id at the moment of the tap, so one subscription serves each
        // later Bind and Show.
        Listen(button.Clicked, () => _onClick?.Invoke(NpcId));
    }

    protected override void Deactivated()
    {
        // A row switched off in the middle of a slide would otherwise come back standing halfway.
        Tween.StopAll(body);
        body.Position = Rest;
    }

    public void Bind(Action<string> onClick) => _onClick = onClick;

    public void Show(View view)
    {
        NpcId = view.Data.npcId;
        portraitImage.ShowOrHide(view.Data.portrait?.Invoke());
        nameText.Text = view.Data.DisplayName;
        statusText.Show(view.Status, view.StatusColor);
        selectedFrame.IsActive = view.Selected;
        ApplyShift(view.Selected);
        progressRoot.IsActive = view.Progress01 >= 0;
        // The −1 that means no bar is clamped to 0, so the hidden fill stays valid.
        progressFill.FillAmount = Maths.Clamp01(view.Progress01);
        badgeRoot.IsActive = view.BadgeCount > 0;
        badgeText.Text = $"{view.BadgeCount}";
        lockIcon.IsActive = view.Locked;
        contentGroup.Alpha = view.Locked ? lockedAlpha : 1;
    }

    private void ApplyShift(bool selected)
    {
        // Repeated refreshes with the same choice must not restart a running slide or cut it
        // short.
        if (_shownSelected == selected)
            return;
        // Worked out before the field is overwritten, since it needs the old value; Rest below
        // needs the new one.
        var slides = _shownSelected is not null && Node.IsActiveInTree && shiftDuration > 0;
        _shownSelected = selected;
        if (slides)
            body.MoveTo(Rest, shiftDuration);
        else
            body.Position = Rest;
    }
}
