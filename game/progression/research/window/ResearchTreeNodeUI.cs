/*
 * Draws one research entry as a card and reports presses on it by the entry's index. Bind ties the
 * card to an entry and sets its title, picture, frame colour and required level. Refresh gathers
 * the changing state into Facts and redraws only if they differ from those last drawn, while Tick
 * renews the clock and bar of a running entry. Bind must come before Refresh, which relies on
 * Index and _levelRequired, and it clears _shown so that the next Refresh draws everything again.
 */
using static Quarnby.ResearchLabManager;

namespace Quarnby;

/// <summary>One card of the lab's board.</summary>
public sealed class ResearchTreeNodeUI : Widget, IShowsState
{
    public Button button = null!;
    public Image background = null!,
        frame = null!,
        iconImage = null!,
        progressFill = null!,
        levelBadgeImage = null!;

    /// <summary>The layout's icon stays, instead of the entry's picture.</summary>
    public bool ownIcon;
    public Node selectedFrame = null!,
        hoverFrame = null!,
        lockIcon = null!,
        progressRoot = null!,
        queueBadge = null!;
    public Label levelText = null!,
        queueText = null!,
        titleText = null!,
        stateText = null!;
    public Rectangle labelRoot = null!;

    public Color availableColor = new(0.96f, 0.94f, 0.89f, 1);
    public Color researchedColor = Theme.Go;
    public Color progressColor = Theme.GoldButton;
    public Color queuedColor = new(0.74f, 0.83f, 0.95f, 1);
    public Color lockedColor = new(0.3f, 0.34f, 0.4f, 1);
    public Color titleColor = new(0.94f, 0.9f, 0.82f, 1);
    public Color titleLockedColor = new(0.52f, 0.58f, 0.64f, 1);
    public Color priceColor = new(0.94f, 0.9f, 0.82f, 1);
    public Color badColor = new(0.95f, 0.57f, 0.42f, 1);
    public Color timerColor = new(0.96f, 0.71f, 0.27f, 1);
    public Color levelOkColor = Theme.Go;
    public Color levelMissingColor = new(0.95f, 0.57f, 0.42f, 1);
    public float lockedIconAlpha = 0.4f;

    private Action<int>? _onClick;

    /// <summary>Its title is shown at every zoom.</summary>
    private bool _major;
    private int _levelRequired;
    private Facts? _shown;
    private long _shownSeconds = -1;

    /// <summary>
    /// Compared by value, so a refresh that finds the same four answers redraws nothing. A new
    /// input to the drawing belongs here too, or a change in it alone would go undrawn.
    /// </summary>
    private readonly record struct Facts(ProjectState State, bool IsAffordable, int QueuePosition, bool IsLevelMet);

    public int Index { get; private set; } = -1;
    /// <summary>
    /// Read back from the object's name, so it depends on the name that ResearchTreeViewUI.Place
    /// gives the card.
    /// </summary>
    public string? NodeId => ResearchTree.IdFromObjectName(Node.Name);
    public Rectangle Rect => Node.Rect;

    protected override void Prepare() => Listen(button.Clicked, HandleClick);

    public void Bind(ResearchLabManager manager, int entryIndex, Action<int> onClick)
    {
        var entry = manager.Entries[entryIndex];
        (Index, _onClick, _shown) = (entryIndex, onClick, null);
        // True for an entry without a recipe and for a Legendary recipe; a recipe of another tier
        // gives false.
        _major = entry.recipe is null or { tier: RecipeTier.Legendary };
        titleText.Text = GetEntryTitle(entry);
        if (!ownIcon)
            iconImage.ShowOrHide(ResearchInfo.Icon(entry));
        frame.Color = ResearchInfo.KindColor(entry, frame.Color);
        manager.TryGetLevelRequirement(entryIndex, out _, out _levelRequired, out _);
        levelText.Text = $"{_levelRequired}";
    }

    public void Refresh(ResearchLabManager manager)
    {
        var facts = new Facts(
            manager.GetEntryState(Index),
            ResearchInfo.ShortfallOf(manager, Index) == 0,
            manager.GetQueuePosition(Index),
            LevelAllows(manager.Entries[Index])
        );
        // After Bind _shown is null, which differs from any facts, so the first Refresh draws.
        if (facts != _shown)
        {
            (_shown, _shownSeconds) = (facts, -1);
            DrawCard(facts);
            DrawStateText(manager, facts);
        }
        // Must follow DrawStateText, which blanks the text of a running entry; _shownSeconds is -1
        // by then, so the timer writes the clock over the blank.
        Tick(manager);
    }

    public void Tick(ResearchLabManager manager)
    {
        // Goes by the state last drawn, not the manager's, so a card starts counting only once
        // Refresh has drawn it as in progress.
        if (_shown?.State == ProjectState.InProgress)
            RefreshTimer(manager);
    }

    public void SetSelected(bool on) => selectedFrame.IsActive = on;

    /// <summary>
    /// Near, both labels show. Far, a major card keeps its title and loses its state text, and
    /// other cards lose both.
    /// </summary>
    public void SetLabelMode(bool near, float scale)
    {
        (titleText.IsEnabled, stateText.IsEnabled) = (near || _major, near);
        if (!Maths.Approximately(labelRoot.Scale.X, scale))
            labelRoot.Zoom(scale);
    }

    public void PlayDonePunch() => Rect.Punch(0.18f, 0.4f);

    void IShowsState.Show(ControlState state) => hoverFrame.IsActive = state is ControlState.Hovered or ControlState.Pressed;

    private void HandleClick() => _onClick?.Invoke(Index);

    private void DrawCard(Facts facts)
    {
        // Null stands for the states not listed, which are drawn as locked: dark background, faded
        // icon and dim title. A newly added state is drawn that way until it gets a line here.
        Color? open = facts.State switch
        {
            ProjectState.Available => availableColor,
            ProjectState.InProgress => progressColor,
            ProjectState.Researched => researchedColor,
            ProjectState.Queued => queuedColor,
            _ => null,
        };
        background.Color = open ?? lockedColor;
        iconImage.Color = iconImage.Color.WithAlpha(open is null ? lockedIconAlpha : 1);
        titleText.Color = open is null ? titleLockedColor : titleColor;
        // LockedLevel gets no padlock, as its state text already names the level that is needed.
        lockIcon.IsActive = open is null && facts.State != ProjectState.LockedLevel;
        progressRoot.IsActive = facts.State == ProjectState.InProgress;
        queueBadge.IsActive = facts.State == ProjectState.Queued;
        queueText.Text = $"{facts.QueuePosition}";
        // Stays on until the entry is researched, also once the level is met, when only its colour
        // changes. A required level of 0 shows no badge.
        levelBadgeImage.Node.IsActive = _levelRequired > 0 && facts.State != ProjectState.Researched;
        levelBadgeImage.Color = facts.IsLevelMet ? levelOkColor : levelMissingColor;
    }

    /// <summary>
    /// A running entry takes the last case: its text is blank here, but the colour matters, because
    /// RefreshTimer sets only the text.
    /// </summary>
    private void DrawStateText(ResearchLabManager manager, Facts facts) =>
        (stateText.Text, stateText.Color) = facts.State switch
        {
            ProjectState.Available => (OfferOf(manager), facts.IsAffordable ? priceColor : badColor),
            ProjectState.LockedLevel => (Loc.GetOr("research_tree_node_level", "Нужен ур. {0}", _levelRequired), badColor),
            ProjectState.Queued => (Loc.GetOr("research_tree_node_queued", "В очереди"), timerColor),
            _ => ("", timerColor),
        };

    private string OfferOf(ResearchLabManager manager) =>
        manager.IsEntryForGems(Index)
            ? ResearchInfo.PriceOf(manager, Index)
            : Loc.Line($"{ResearchInfo.PriceOf(manager, Index)} · {ResearchInfo.TimeOf(manager, Index)}");

    private void RefreshTimer(ResearchLabManager manager)
    {
        // The bar moves together with the clock, once for each change of the remaining seconds.
        if (manager.RemainingSeconds == _shownSeconds)
            return;
        _shownSeconds = manager.RemainingSeconds;
        progressFill.FillAmount = manager.Progress01;
        stateText.Text = ResearchInfo.Clock(_shownSeconds);
    }
}
