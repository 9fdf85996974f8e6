namespace Quarnby;

/// <summary>
/// The talent window: the tree, what is told of the selected node, and the buttons around them. Points are staged first and
/// confirmed together; the rules are <see cref="TalentManager"/>'s.
/// </summary>
public sealed partial class TalentTreePanelUI : WindowPanel<TalentTreePanelUI>
{
    public TalentTreeViewUI treeView = null!;
    public TalentTreeDetailUI detail = null!;
    public TalentPurchasesUI purchases = null!;
    public Button helpButton = null!,
        confirmButton = null!,
        resetButton = null!,
        researchButton = null!;
    public TimedMessage message = null!;
    public float messageSeconds = 3;
    public Color messageInfoColor = Color.White;
    public Color messageErrorColor = new(1, 0.74f, 0.68f, 1);

    private bool _dirty;
    private bool _textsStale;
    private int _selected = -1;

    public StagedTalents Staged { get; } = new();

    protected override void Prepare()
    {
        Listen(helpButton.Clicked, OnHelpClicked);
        Listen(confirmButton.Clicked, OnConfirmClicked);
        Listen(resetButton.Clicked, OnResetClicked);
        Listen(purchases.Retrained, StartAfresh);
        Listen(purchases.SetChanged, StartAfresh);
        Listen(purchases.Refused, Refuse);
        Listen(researchButton.Clicked, () => OpenResearch(toBranch: false, ProfessionType.Oil));
        Listen(vipLineButton.Clicked, OnVipLineClicked);
        _pendingTextColor = pendingText.Color;
        detail.Init(this);
    }

    protected override void Frame()
    {
        if (_dirty)
            RefreshAll();
    }

    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(TalentManager.Instance?.OnTalentsChanged, MarkDirty);
        events.Listen(ProfessionManager.Instance?.OnExpChanged, OnExpChanged);
        events.Listen(PlayerWallet.Instance?.OnMoneyChanged, OnBalanceChanged);
        events.Listen(PlayerWallet.Instance?.OnGemsChanged, OnBalanceChanged);
        events.Listen(LocalizationManager.OnLanguageChanged, Retranslate);
    }

    /// <summary>With the whole tree in view.</summary>
    public static void Open() => OpenAt(null);

    public static void Open(ProfessionType branch) => OpenAt(ProfessionUtil.IsValid(branch) ? branch : null);

    public static void Hide() => Instance?.Close();

    /// <summary>Points that weren't confirmed are free again.</summary>
    public override void Close()
    {
        Staged.Clear();
        message.Hide();
        base.Close();
    }

    public Color ColorOf(ProfessionType profession) => treeView.ColorOf(profession);

    public void Step(TalentNode? skill, int delta)
    {
        if (skill is null)
            return;
        if (Staged.Step(skill, delta))
        {
            GameSfx.Play2D("ui_click");
            RefreshAll();
        }
        else if (delta > 0)
            GameSfx.Play2D("ui_error");
    }

    public void ChooseMilestone(int nodeIndex)
    {
        if (
            TalentTree.Nodes.ElementAtOrDefault(nodeIndex) is not { milestone: { } milestone } def
            || TalentManager.Instance is not { } talents
        )
            return;
        if (talents.TryChooseMilestone(milestone.id, def.option))
        {
            GameSfx.Play2D("level_up", 0.8f);
            ShowMessage(TalentCatalog.OptionName(def.Option!));
            RefreshAll();
            treeView.PlayPunch(nodeIndex);
        }
        else if (talents.IsMilestoneSuppressed(milestone))
            Refuse(MilestoneOffText(talents, milestone));
        else
            Refuse(
                Loc.GetOr(
                    "talent_milestone_locked",
                    "Откроется на {0} очках, сейчас {1}",
                    milestone.threshold,
                    talents.GetSpent(milestone.profession)
                )
            );
    }

    public void OpenResearchBranch(ProfessionType profession) => OpenResearch(toBranch: true, profession);

    public void OpenResearch(bool toBranch, ProfessionType profession)
    {
        if (PhonePanelUI.Instance?.TryOpenApp(PhonePanelUI.App.Research) == false || ResearchLabPanelUI.Instance is not { } lab)
            return;
        Close();
        if (toBranch)
            lab.OpenAtBranch(profession);
        else if (!lab.IsOpen)
            lab.Open();
    }

    private static void OpenAt(ProfessionType? branch)
    {
        if (TalentManager.Instance is not { } talents || ProfessionManager.Instance is null)
            HudHintToastUI.Instance?.Show(Loc.GetOr("talent_no_manager", "Таланты пока недоступны"));
        else if (Instance is { } window)
            window.OpenInternal(talents, branch);
        else if (branch is null)
            TalentPanelUI.Open();
        else
            TalentPanelUI.Open(branch.Value);
    }

    private static int HubOf(ProfessionType profession) => TalentTree.IndexOf(TalentTree.ProfessionNodeId(profession));

    private void OpenInternal(TalentManager talents, ProfessionType? branch)
    {
        var wasOpen = IsOpen;
        if (!wasOpen)
        {
            ShowWindow();
            GameSfx.Play2D("ui_click");
            _textsStale = true;
        }
        if (!treeView.BoardReady && TalentTree.Validate() is { Length: > 0 } faults)
            Log.Warning("[TalentTreePanel] Каталог дерева с ошибками: " + faults);
        treeView.Build(HandleNodeClicked);
        SetSelected(branch is null ? PickDefault(talents) : HubOf(branch.Value));
        RefreshAll();
        if (branch is not null)
            treeView.ShowBranch(branch.Value, animate: wasOpen);
        else if (!wasOpen)
            treeView.Fit();
        StartKeysAt(treeView.NodeAt(_selected)?.button);
    }

    /// <summary>A milestone that waits for its choice, else the branch with the most free points, else the centre.</summary>
    private int PickDefault(TalentManager talents)
    {
        var waiting = Array.FindIndex(TalentTree.Nodes, def => TalentTreeViewUI.StateOf(def, talents) == TalentTreeNodeUI.OptionState.Open);
        if (waiting >= 0)
            return waiting;
        var richest = Enum.GetValues<ProfessionType>().MaxBy(Staged.FreeIn);
        return Staged.FreeIn(richest) > 0 ? HubOf(richest) : TalentTree.IndexOf(TalentTree.CenterId);
    }

    private void SetSelected(int nodeIndex)
    {
        _selected = nodeIndex;
        treeView.SetSelected(nodeIndex);
        detail.Show(nodeIndex);
        window.start = treeView.NodeAt(nodeIndex)?.button;
    }

    private void HandleNodeClicked(int nodeIndex)
    {
        var def = TalentTree.Nodes[nodeIndex];
        GameSfx.Play2D("ui_click");
        SetSelected(nodeIndex);
        if (def.kind == TalentTreeNodeKind.Center)
            treeView.ShowAll(animate: true);
        else if (def.kind == TalentTreeNodeKind.Profession || (def.kind != TalentTreeNodeKind.Hybrid && treeView.IsOverview))
            treeView.ShowBranch(def.profession, animate: true);
    }

    private void OnHelpClicked()
    {
        GameSfx.Play2D("ui_click");
        SetSelected(TalentTree.IndexOf(TalentTree.CenterId));
    }

    private void OnConfirmClicked()
    {
        var applied = Staged.Confirm(id => treeView.PlayPunch(TalentTree.IndexOf(id)));
        if (applied == 0)
        {
            StartAfresh(Loc.GetOr("talent_toast_nothing", "Нет изменений"));
            return;
        }
        GameSfx.Play2D("level_up", 0.8f);
        StartAfresh(Loc.GetOr("talent_toast_confirmed", "Таланты применены: +{0}", applied));
    }

    private void OnResetClicked()
    {
        GameSfx.Play2D("ui_click");
        StartAfresh(null);
    }

    /// <summary>Drops the staged points and says why.</summary>
    private void StartAfresh(string? news)
    {
        Staged.Clear();
        ShowMessage(news);
        RefreshAll();
    }

    private void ShowMessage(string? text, bool isError = false) =>
        message.Tell(text, messageSeconds, isError ? messageErrorColor : messageInfoColor);

    private void Refuse(string? reason)
    {
        GameSfx.Play2D("ui_error");
        ShowMessage(reason, isError: true);
    }

    private void MarkDirty() => _dirty = true;

    private void OnBalanceChanged(int balance) => MarkDirty();

    private void OnExpChanged(ProfessionType profession, int level, int exp, int toNext) => MarkDirty();

    private void Retranslate() => (_dirty, _textsStale) = (true, true);
}
