using static Quarnby.ResearchLabManager;

namespace Quarnby;

/// <summary>All about the selected entry of the lab, and the one thing that can be done with it.</summary>
public sealed partial class ResearchDetailUI : Widget
{
    public Image iconImage = null!,
        kindChip = null!,
        stateChip = null!;
    public Label titleText = null!,
        industryText = null!,
        kindText = null!,
        stateText = null!,
        descText = null!;

    /// <summary>Stands in for the permit, which has no picture.</summary>
    public Node permitIcon = null!;

    public Label opensText = null!,
        opensMoreText = null!;
    public Image[] opensIcons = [];

    public Button[] requirementButtons = [];
    public Label[] requirementLabels = [];
    public Image[] requirementMarks = [];
    public Node levelRoot = null!,
        requirementsNone = null!;
    public Label levelText = null!;
    public Image levelMark = null!;

    public Node costRoot = null!,
        timeRoot = null!;
    public Image costIcon = null!;
    public Sprite moneyIcon = null!,
        gemsIcon = null!;
    public Label costText = null!,
        timeLabelText = null!,
        timeText = null!;

    public Color doneColor = new(0.42f, 0.6f, 0.31f, 1);
    public Color availableColor = new(0.27f, 0.46f, 0.66f, 1);
    public Color progressColor = Theme.InkWarning;
    public Color lockedColor = new(0.55f, 0.56f, 0.58f, 1);
    public Color kindColor = Theme.Idle;
    public Color textColor = Theme.Ink;
    public Color subColor = Theme.Ink2;
    public Color goodColor = Theme.InkGood;
    public Color badColor = Theme.InkBad;

    private readonly List<int> _prerequisites = [];
    private readonly List<Sprite> _icons = [];
    private ResearchLabPanelUI _panel = null!;
    private bool _showsTimer;
    private long _shownSeconds = -1;

    public int Index { get; private set; } = -1;

    public void Init(ResearchLabPanelUI panel)
    {
        _panel = panel;
        Listen(actionButton.Clicked, HandleAction);
        foreach (var (slot, button) in requirementButtons.Index())
            Listen(button.Clicked, () => HandleRequirement(slot));
    }

    public void Show(ResearchLabManager manager, int entryIndex)
    {
        if (manager.EntryAt(entryIndex) is not { } entry)
            return;
        Index = entryIndex;
        var state = manager.GetEntryState(entryIndex);
        RefreshHeading(entry);
        RefreshState(manager, state);
        RefreshOpens(entry);
        RefreshRequirements(manager);
        RefreshCostAndTime(manager, state);
        RefreshAction(manager, state);
    }

    public void Tick(ResearchLabManager manager)
    {
        if (!_showsTimer || manager.RemainingSeconds == _shownSeconds)
            return;
        _shownSeconds = manager.RemainingSeconds;
        timeText.Text = ResearchInfo.Clock(_shownSeconds);
    }

    private void HandleRequirement(int slot) => _panel.SelectEntry(_prerequisites[slot], scroll: true);

    private void RefreshHeading(ResearchEntry entry)
    {
        titleText.Text = GetEntryTitle(entry);
        descText.Text = GetEntryDesc(entry);
        industryText.Text = ResearchInfo.BranchName(entry);
        kindText.Text = ResearchInfo.KindName(entry);
        kindChip.Color = ResearchInfo.KindColor(entry, kindColor);
        iconImage.ShowOrHide(ResearchInfo.Icon(entry));
        permitIcon.IsActive = entry.kind == EntryKind.Permit;
    }

    private void RefreshState(ResearchLabManager manager, ProjectState state) =>
        (stateText.Text, stateChip.Color) = state switch
        {
            ProjectState.Available => (Loc.GetOr("research3_state_available", "ДОСТУПНО"), availableColor),
            ProjectState.InProgress => (Loc.GetOr("research3_state_progress", "ИДЁТ"), progressColor),
            ProjectState.Researched => (Loc.GetOr("research3_state_done", "ИЗУЧЕНО"), doneColor),
            ProjectState.ComingSoon => (Loc.GetOr("research_state_soon", "Скоро"), lockedColor),
            ProjectState.Queued => (Loc.GetOr("research_state_queued", "В ОЧЕРЕДИ: {0}", manager.GetQueuePosition(Index)), progressColor),
            _ => (Loc.GetOr("research3_state_locked", "ЗАКРЫТО"), lockedColor),
        };

    private void RefreshOpens(ResearchEntry entry)
    {
        opensText.Text = ResearchInfo.OpensText(entry);
        var more = ResearchInfo.CollectOpensIcons(entry, _icons, opensIcons.Length) - _icons.Count;
        for (var i = 0; i < opensIcons.Length; i++)
            (opensIcons[i].Sprite, opensIcons[i].Node.IsActive) = (_icons.ElementAtOrDefault(i), i < _icons.Count);
        opensMoreText.ShowOrHide(more > 0 ? $"+{more}" : null);
    }

    private void RefreshRequirements(ResearchLabManager manager)
    {
        manager.GetPrerequisites(Index, _prerequisites);
        for (var i = 0; i < requirementButtons.Length; i++)
        {
            requirementButtons[i].Show(i < _prerequisites.Count);
            if (i < _prerequisites.Count)
            {
                requirementLabels[i].Text = manager.TitleAt(_prerequisites[i]);
                requirementMarks[i].Color = MarkOf(manager.GetEntryState(_prerequisites[i]));
            }
        }
        levelRoot.IsActive = manager.TryGetLevelRequirement(Index, out var profession, out var required, out var current);
        var name = ProfessionUtil.LocalizedName(profession);
        (levelText.Text, levelMark.Color) =
            current < required
                ? (Loc.GetOr("research_level_need", "{0} · ур. {1} (сейчас {2})", name, required, current), badColor)
                : (Loc.GetOr("research_level_ok", "{0} · ур. {1}", name, required), goodColor);
        requirementsNone.IsActive = _prerequisites.Count == 0 && !levelRoot.IsActive;
    }

    private Color MarkOf(ProjectState state) =>
        state switch
        {
            ProjectState.Researched => goodColor,
            ProjectState.InProgress or ProjectState.Queued => progressColor,
            _ => badColor,
        };

    private void RefreshCostAndTime(ResearchLabManager manager, ProjectState state)
    {
        (_showsTimer, _shownSeconds) = (state == ProjectState.InProgress, -1);
        timeRoot.IsActive = state is not (ProjectState.Researched or ProjectState.ComingSoon);
        costRoot.IsActive = timeRoot.IsActive && state is not (ProjectState.InProgress or ProjectState.Queued);
        var isTooDear = state == ProjectState.Available && ResearchInfo.ShortfallOf(manager, Index) > 0;
        costText.Show(ResearchInfo.PriceOf(manager, Index), isTooDear ? badColor : textColor);
        costIcon.Sprite = manager.IsEntryForGems(Index) ? gemsIcon : moneyIcon;
        timeLabelText.Text = _showsTimer ? Loc.GetOr("research3_left_label", "ОСТАЛОСЬ") : Loc.GetOr("research3_time_label", "ВРЕМЯ");
        if (_showsTimer)
            Tick(manager);
        else
            timeText.Text = ResearchInfo.TimeOf(manager, Index);
    }
}
