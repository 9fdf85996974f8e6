/*
 * Shows the talents of one profession at a time and lets the player stage points before spending
 * them. Minus and plus change only _staged; OnConfirmClicked hands the points over together, while
 * a milestone choice goes to the manager at once. Nearly every change ends in RefreshAll, which
 * rereads the managers and _staged and redraws tabs, rows, summary, purchases and hint. Open
 * checks the managers, gets the window from Ensure, shows it and then selects a tab.
 */
namespace Quarnby;

/// <summary>The talents as a list, a tab for each profession. Points are staged with minus and plus, and confirmed together.</summary>
public sealed class TalentPanelUI : WindowPanel<TalentPanelUI>
{
    public Label pointsText = null!;
    public Button helpButton = null!;
    public TabBar tabs = null!;
    public Label[] tabLabels = null!;
    public TalentLevelRowUI levelRow = null!;
    public RowList<TalentNodeRowUI> rows = null!;
    public RowList<TalentMilestoneUI> milestones = null!;
    public RowList<TalentHybridRowUI> hybrids = null!;
    public Label summaryText = null!;
    public Button confirmButton = null!;
    public Label confirmLabel = null!;
    public TalentPurchasesUI purchases = null!;
    public Button bookButton = null!;
    public Label hintText = null!;
    public Button vipLineButton = null!;

    /// <summary>
    /// Points not yet confirmed, across all professions: changing tabs keeps them, while closing
    /// the window or changing the set drops them.
    /// </summary>
    private readonly StagedTalents _staged = new();
    /// <summary>
    /// Written by RefreshHint and read when the VIP line is pressed; the button shows only while
    /// this is not empty.
    /// </summary>
    private string? _vipLineSource;

    // The window only opens when both are there.
    private static TalentManager Talents => TalentManager.Instance!;
    private static ProfessionManager Professions => ProfessionManager.Instance!;
    /// <summary>
    /// Has to hold before Talents or Professions is used, since both pass a null instance on
    /// unchecked.
    /// </summary>
    private static bool HasManagers => TalentManager.Instance is not null && ProfessionManager.Instance is not null;
    private static ProfessionType[] AllProfessions => Enum.GetValues<ProfessionType>();

    /// <summary>
    /// The tab's position is taken as the enum value, so tabs have to be added in the order of
    /// ProfessionType, starting at 0.
    /// </summary>
    private ProfessionType Tab => (ProfessionType)tabs.Selected;

    protected override void Prepare()
    {
        Listen(tabs.Chosen, _ => RefreshAll());
        Listen(helpButton.Clicked, () => Toast(TalentTreePanelUI.HelpText(Talents)));
        Listen(confirmButton.Clicked, OnConfirmClicked);
        purchases.FormatSeconds = FormatSeconds;
        Listen(purchases.Retrained, Toast);
        Listen(purchases.SetChanged, StartAfresh);
        Listen(purchases.Refused, Toast);
        Listen(bookButton.Clicked, OnBookClicked);
        Listen(vipLineButton.Clicked, () => VipManager.OpenPanel(_vipLineSource!));
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        // Changes made in the manager redraw the window through this event, so handlers such as
        // OnMilestoneChoose need no refresh of their own.
        events.Listen(Talents.OnTalentsChanged, RefreshAll);
        events.Listen(Professions.OnExpChanged, OnExpChanged);
    }

    /// <summary>On the profession with the highest level.</summary>
    public static void Open()
    {
        if (!HasManagers)
            Toast(Loc.GetOr("talent_no_manager", "Таланты пока недоступны"));
        else if (Ensure() is { IsOpen: false } panel)
        {
            // The window is shown before a tab is selected, because RefreshAll does nothing while
            // it is closed. When levels tie, MaxBy takes the first profession in enum order.
            panel.ShowWindow();
            panel.Select(AllProfessions.MaxBy(Professions.GetLevel));
        }
    }

    public static void Open(ProfessionType tab)
    {
        // Opens on the highest profession first and then moves to the tab asked for. If the window
        // was already open, only the tab changes; an invalid tab leaves the selection as it is.
        Open();
        if (Instance is { IsOpen: true } panel && ProfessionUtil.IsValid(tab))
            panel.Select(tab);
    }

    public static void Hide() => Instance?.Close();

    public override void Close()
    {
        base.Close();
        _staged.Clear();
    }

    private static TalentPanelUI? Ensure()
    {
        // An existing panel is reused, so the layout is built at most once while it lives. With no
        // parent to build under, the result is null and Open quietly stops.
        if (Instance is { } panel)
            return panel;
        // Among the other windows, where there are any: the question for gems has to come in front of it.
        if ((HardCurrencyConfirmUI.Instance?.Node.Parent ?? PartyUiBuild.ResolveFrontCanvas()?.Node) is { } parent)
            return PlainTalentPanel.BuildLayout(parent);
        Log.Warning("[TalentPanel] Не нашёл HUD-канвас — панель не открыть.");
        return null;
    }

    private static void Toast(string? message) => HudHintToastUI.Instance?.Show(message);

    /// <summary>
    /// From an hour up the seconds are dropped: 3725 gives 1 hour and 02 minutes.
    /// </summary>
    private static string FormatSeconds(long seconds) =>
        seconds < 3600
            ? ResearchInfo.Clock(seconds)
            : Loc.GetOr("talent_hours_minutes", "{0} ч {1:00} мин", seconds / 3600, seconds / 60 % 60);

    private void StartAfresh(string news)
    {
        // Cleared before the redraw, or the new set would be shown with points staged for the old
        // one.
        _staged.Clear();
        Toast(news);
        RefreshAll();
    }

    private void Select(ProfessionType tab)
    {
        tabs.Select((int)tab);
        // Redraws by itself, so it doesn't matter whether selecting from code also raises Chosen.
        RefreshAll();
    }

    /// <summary>
    /// The event's values are ignored, since RefreshAll reads levels and experience afresh for each
    /// tab.
    /// </summary>
    private void OnExpChanged(ProfessionType type, int level, int exp, int expToNext) => RefreshAll();

    private int SpentWithPending(ProfessionType profession) => Talents.GetSpent(profession) + _staged.PendingOf(profession);

    private void OnRowStep(TalentNodeRowUI row, int delta)
    {
        // A step that is turned down returns false and needs no redraw. Skill is set by then, as
        // ShowSkill binds each row it shows.
        if (_staged.Step(row.Skill!, delta))
            RefreshAll();
    }

    private void OnConfirmClicked()
    {
        // Confirm returns how many points went through, and that number is what the message shows.
        // The redraw follows in both cases, so rows and buttons match what is left staged.
        if (_staged.Confirm() is > 0 and var applied)
            Celebrate(Loc.GetOr("talent_toast_confirmed", "Таланты применены: +{0}", applied));
        else
            Toast(Loc.GetOr("talent_toast_nothing", "Нет изменений"));
        RefreshAll();
    }

    private static void OnMilestoneChoose(TalentMilestoneUI block, int choice)
    {
        var milestone = block.Milestone!;
        // The reason is looked up only after a refusal, and explained when the milestone is
        // suppressed.
        if (Talents.TryChooseMilestone(milestone.id, choice))
            Celebrate(TalentCatalog.OptionName(milestone.Option(choice)));
        else if (Talents.IsMilestoneSuppressed(milestone))
            Toast(TalentTreePanelUI.MilestoneOffText(Talents, milestone));
    }

    private static void Celebrate(string message)
    {
        GameSfx.Play2D("level_up", 0.8f);
        Toast(message);
    }

    private void OnBookClicked()
    {
        if (PhonePanelUI.Instance is { } phone)
        {
            // The list closes only if the research app did open, so a refusal leaves the player
            // where they were.
            if (phone.TryOpenApp(PhonePanelUI.App.Research))
                Close();
        }
        else if (ResearchLabPanelUI.Instance is { } lab)
        {
            Close();
            lab.Open();
        }
    }

    private void RefreshAll()
    {
        // Also protects the manager properties below, which would fail on a missing instance.
        if (!IsOpen || !HasManagers)
            return;
        // Staged points are counted as spent here, so the line shows the state after confirming.
        pointsText.Text = TalentTreePanelUI.PointsLine(Talents, Talents.GetTotalSpent() + _staged.TotalPending);
        foreach (var profession in AllProfessions)
            tabLabels[(int)profession].Text = TabText(profession);
        RefreshRows();
        RefreshSummary();
        purchases.Refresh();
        RefreshHint();
        bookButton.Show(ResearchLabPanelUI.Instance is not null);
    }

    private string TabText(ProfessionType profession) =>
        Loc.GetOr(
            "talent_tab_fmt",
            "{0}\n<size=75%>ур. {1} · {2}/{3}</size>",
            ProfessionUtil.LocalizedName(profession),
            Professions.GetLevel(profession),
            SpentWithPending(profession),
            TalentCatalog.TreeCap(profession)
        );

    private void RefreshRows()
    {
        var accent = ProfessionUtil.ColorOf(Tab);
        var (exp, expToNext) = (Professions.GetExpInLevel(Tab), Professions.GetExpToNext(Tab));
        levelRow.Set(Tab, Professions.GetLevel(Tab), ProfessionManager.MaxLevel, exp, expToNext, TalentIcons.For(Tab), accent);
        rows.Show(TalentCatalog.Nodes.Where(n => n.profession == Tab), ShowSkill);
        milestones.Show(TalentCatalog.Milestones.Where(m => m.profession == Tab), ShowMilestone);
        // Hybrids join two professions, so the full list appears under every tab.
        hybrids.Show(TalentCatalog.Hybrids, ShowHybrid);

        void ShowSkill(TalentNodeRowUI row, TalentNode node)
        {
            var pending = _staged.GetPending(node.id);
            row.OnStep = OnRowStep;
            row.Bind(node);
            // Minus takes back staged points only; a confirmed rank can't be lowered here. Plus
            // depends on the room StagedTalents still finds for this skill.
            row.Set(Talents.GetRank(node.id), pending, canMinus: pending > 0, canPlus: _staged.RoomFor(node, out _, out _) > 0, accent);
        }

        void ShowMilestone(TalentMilestoneUI block, TalentMilestone milestone)
        {
            block.OnChoose = OnMilestoneChoose;
            block.Bind(milestone);
            // Milestones get confirmed points only, so the count shown doesn't move while points
            // are merely staged.
            block.Set(Talents.IsMilestoneReached(milestone), Talents.GetSpent(Tab), Talents.GetMilestoneChoice(milestone.id), accent);
        }

        static void ShowHybrid(TalentHybridRowUI row, TalentHybrid hybrid)
        {
            var (colorA, colorB) = (ProfessionUtil.ColorOf(hybrid.a), ProfessionUtil.ColorOf(hybrid.b));
            row.Bind(hybrid);
            row.Set(
                Talents.IsHybridActive(hybrid),
                Talents.GetSpent(hybrid.a),
                Talents.GetSpent(hybrid.b),
                TalentManager.HybridThreshold,
                colorA,
                colorB
            );
        }
    }

    private void RefreshSummary()
    {
        var pending = _staged.TotalPending;
        List<string> lines = [.. AllProfessions.Select(Line), "", Loc.GetOr("talent_free_fmt", "Свободно всего: {0}", _staged.FreeTotal())];
        if (pending > 0)
            lines.Add(Loc.GetOr("talent_pending_fmt", "К подтверждению: +{0}", pending));
        summaryText.Text = string.Join('\n', lines);
        confirmButton.IsInteractable = pending > 0;
        confirmLabel.Text =
            pending > 0 ? Loc.GetOr("talent_confirm_n", "Подтвердить (+{0})", pending) : Loc.GetOr("talent_confirm", "Подтвердить");

        string Line(ProfessionType profession)
        {
            var level = Professions.GetLevel(profession);
            var name = $"<color=#{ProfessionUtil.ColorOf(profession).ToHex()}>{ProfessionUtil.LocalizedName(profession)}</color>";
            // Measured against the level, where TabText uses the tree's cap: at level 10 with 6
            // spent and 2 staged this reads 8/10.
            return Loc.Line($"{name}  {Loc.GetOr("talent_level_fmt", "ур. {0}", level)} · {SpentWithPending(profession)}/{level}");
        }
    }

    private void RefreshHint()
    {
        // Called even if a suppressed milestone replaces its text below, because it also sets the
        // source that the VIP button opens.
        var line = TalentTreePanelUI.VipLineText(Talents, out _vipLineSource);
        if (Array.Find(TalentCatalog.Milestones, m => m.profession == Tab && Talents.IsMilestoneSuppressed(m)) is { } resting)
            line = TalentTreePanelUI.MilestoneOffText(Talents, resting);
        var color =
            line is null ? Theme.Text2
            : Talents.IsEffectScaled ? Theme.Ending
            : Theme.Gold;
        hintText.Show(line ?? TalentTreePanelUI.HelpText(Talents), color);
        vipLineButton.Show(!string.IsNullOrEmpty(_vipLineSource));
    }
}
