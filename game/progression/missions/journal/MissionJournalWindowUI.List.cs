namespace Quarnby;

// The cards of a tab, under the names of their categories.
public sealed partial class MissionJournalWindowUI
{
    public ScrollView listScroll = null!;
    public RowList<MissionJournalCardUI> cards = null!;
    public RowList<Label> categoryHeaders = null!;
    public Label emptyText = null!;

    private readonly List<MissionRuntime> _cardMissions = [];

    private void RebuildList()
    {
        var all = MissionManager.Instance?.AllMissions ?? [];
        _cardMissions.Clear();
        _cardMissions.AddRange(all.Where(mission => MissionManager.IsInTab(mission.Data, TabGroups[_currentTab], _currentTab == DailyTab)));
        cards.Show(Enumerable.Range(0, _cardMissions.Count), (card, index) => card.Setup(index, SelectCard, ClaimCard));
        PlaceHeaders();
        emptyText.ShowOrHide(
            cards.Count > 0 ? null
            : _currentTab == DailyTab ? Loc.GetOr("mission_daily_unavailable", "Ежедневные задания пока недоступны")
            : Loc.GetOr("mission_group_empty", "Здесь пока нет заданий")
        );
        if (_selected is null || !_cardMissions.Contains(_selected))
            _selected = DefaultSelection();
        RefreshAll();
    }

    private void PlaceHeaders()
    {
        categoryHeaders.Show<string>([], static (_, _) => { });
        var category = MissionCategory.None;
        foreach (var (index, mission) in _cardMissions.Index())
        {
            var begins = _currentTab != DailyTab && mission.Data.category != category;
            category = mission.Data.category;
            if (begins && category != MissionCategory.None)
            {
                var header = categoryHeaders.Add($"CategoryHeader{categoryHeaders.Count}");
                (header.Text, header.Node.SiblingIndex) = (HeaderOf(category), int.MaxValue);
            }
            cards[index].Node.SiblingIndex = int.MaxValue;
        }
    }

    /// <summary>The company has a tab of its own.</summary>
    private string HeaderOf(MissionCategory category) =>
        category == MissionCategory.Company && TabGroups[_currentTab] != MissionGroup.Hub
            ? MissionGroups.GetTitle(MissionGroup.None)
            : MissionGroups.GetTitle(category);

    private MissionRuntime? DefaultSelection() =>
        _cardMissions.Find(static mission => mission.IsTracked)
        ?? _cardMissions.Find(static mission => mission.Status == MissionStatus.Completed)
        ?? _cardMissions.Find(static mission => mission is { Status: MissionStatus.Active, IsPassive: false })
        ?? _cardMissions.Find(static mission => mission.Status == MissionStatus.Active)
        ?? _cardMissions.FirstOrDefault();

    /// <summary>From the top, as far as it takes to see the selected card and the one after it.</summary>
    private void ScrollToSelected()
    {
        listScroll.StopMovement();
        listScroll.Progress = 0;
        if (_selected is not null)
            listScroll.Show(cards[Math.Min(_cardMissions.IndexOf(_selected) + 1, cards.Count - 1)].Node.Rect);
    }

    private void SelectCard(int index)
    {
        GameSfx.Play2D("ui_click", 0.8f);
        _selected = _cardMissions[index];
        RefreshAll();
    }

    private void ClaimCard(int index)
    {
        _selected = _cardMissions[index];
        MissionManager.Instance?.TryClaimReward(_selected);
    }

    private void RefreshCards()
    {
        for (var index = 0; index < cards.Count; index++)
            cards[index].Refresh(ViewOf(_cardMissions[index], index));
    }

    private MissionJournalCardUI.View ViewOf(MissionRuntime mission, int index)
    {
        var isLocked = mission.Status == MissionStatus.Locked;
        var (chip, chipColor) = ChipOf(mission);
        return new()
        {
            number = $"{index + 1}",
            title = Loc.Get(mission.Data.title),
            description = Loc.Get(mission.Data.objectiveText),
            image = PictureOf(mission.Data),
            placeholder = PlaceholderOf(mission.Data),
            placeholderColor = ColorOf(mission.Data),
            progress01 =
                isLocked ? 0
                : MissionSteps.IsFinished(mission) ? 1
                : mission.Progress01,
            progressText = isLocked ? "" : mission.ProgressText,
            chipText = chip,
            chipColor = chipColor,
            chipInteractable = mission.Status == MissionStatus.Completed,
            dimmed = mission.Status == MissionStatus.Claimed,
            selected = mission == _selected,
        };
    }

    private static (string Text, Color Color) ChipOf(MissionRuntime mission) =>
        mission.Status switch
        {
            MissionStatus.Locked => (
                Loc.GetOr("mission_chip_level_fmt", "С {0} ур.", mission.Data.requiredPlayerLevel),
                MissionColors.ChipMuted
            ),
            MissionStatus.Claimed => (Loc.GetOr("mission_chip_claimed", "Получено"), MissionColors.ChipMuted),
            MissionStatus.Completed => (Loc.GetOr("mission_chip_claim", "Забрать"), Theme.Accent),
            _ => (mission.IsTracked ? TrackingText : "", MissionColors.ChipTracked),
        };
}
