using static Quarnby.ResearchLabManager;

namespace Quarnby;

// The button and the hint above it. A button that will be refused stays pressable: the window then says why.
public sealed partial class ResearchDetailUI
{
    private const float ActionPause = 0.5f;

    public enum ActionKind
    {
        None = 0,
        Start = 1,
        Queue = 2,
        CancelQueue = 3,
        Goto = 4,
        ShowOnMap = 5,
        OpenProfession = 6,
        BuyForGems = 7,
    }

    public Button actionButton = null!;
    public Label actionButtonText = null!,
        hintText = null!;
    public Color startTint = Theme.Go;
    public Color queueTint = Theme.GoldButton;
    public Color gotoTint = new(0.39f, 0.66f, 1, 1);
    public Color cancelTint = new(0.9f, 0.53f, 0.49f, 1);
    public Color blockedTint = Theme.Idle;

    private ActionKind _action;
    private int _actionTarget = -1;
    private ProfessionType _actionProfession;
    private double _actionLockedUntil;

    private void HandleAction()
    {
        if (Time.RealNow < _actionLockedUntil)
            return;
        switch (_action)
        {
            case ActionKind.Start or ActionKind.Queue or ActionKind.BuyForGems:
                if (!_panel.StartEntry(Index))
                    return;
                break;
            case ActionKind.CancelQueue:
                _panel.CancelQueued(Index);
                break;
            case ActionKind.Goto:
                _panel.SelectEntry(_actionTarget, scroll: true);
                break;
            case ActionKind.OpenProfession:
                _panel.OpenProfession(_actionProfession);
                break;
            case ActionKind.ShowOnMap:
                _panel.ShowOnMap(Index);
                return;
        }
        _actionLockedUntil = Time.RealNow + ActionPause;
    }

    private void RefreshAction(ResearchLabManager manager, ProjectState state)
    {
        _action = ActionKind.None;
        switch (state)
        {
            case ProjectState.Available when manager.IsEntryForGems(Index):
                SetupGemAction(manager);
                break;
            case ProjectState.Available when manager.IsResearching && !manager.IsEntryInstant(Index):
            case ProjectState.LockedChain when manager.CanEnqueue(Index, out _):
                SetupQueueAction(manager);
                break;
            case ProjectState.Available:
                SetupStartAction(manager);
                break;
            case ProjectState.LockedChain:
                LeadTo(manager, manager.FirstMissingPrerequisite(Index));
                Hint(Loc.GetOr("research3_hint_chain", "Откроется после исследования «{0}».", manager.GetPrerequisiteTitle(Index)));
                break;
            case ProjectState.LockedPermit:
                LeadTo(manager, manager.FindEntryById(ResearchTree.RootId));
                Hint(Loc.GetOr("research_hint_permit_root", "Нужен допуск учёного — узел в центре дерева."));
                break;
            case ProjectState.LockedLevel:
                SetupProfessionAction(manager);
                break;
            case ProjectState.Queued:
                Offer(ActionKind.CancelQueue, Loc.GetOr("research_btn_unqueue", "УБРАТЬ ИЗ ОЧЕРЕДИ"), cancelTint);
                Hint(Loc.GetOr("research_hint_queued", "Оплачено и ждёт своей очереди. Уберёшь — деньги вернутся целиком."));
                break;
            case ProjectState.Researched:
                SetupMapAction(manager.Entries[Index]);
                break;
            case ProjectState.InProgress:
                Hint(Loc.GetOr("research3_hint_progress", "Исследование идёт. Ускорить можно в блоке «Лаборатория»."));
                break;
            case ProjectState.LockedBuilding:
                Hint(Loc.GetOr("research_state_building", "Нужен Исследовательский центр"));
                break;
            case ProjectState.ComingSoon:
                Hint(Loc.GetOr("research_err_soon", "Появится в следующем обновлении"));
                break;
        }
        actionButton.Show(_action != ActionKind.None);
    }

    private void SetupStartAction(ResearchLabManager manager)
    {
        var lack = ResearchInfo.ShortfallOf(manager, Index);
        var isInstant = manager.IsEntryInstant(Index);
        var label = isInstant ? Loc.GetOr("research3_btn_get", "ПОЛУЧИТЬ") : Loc.GetOr("research3_btn_start", "ИССЛЕДОВАТЬ");
        Offer(ActionKind.Start, label, lack > 0 ? blockedTint : startTint);
        if (lack > 0)
            Hint(ResearchInfo.Lacking(lack), badColor);
        else if (isInstant)
            Hint(Loc.GetOr("research3_hint_instant", "Откроется сразу после оплаты."));
        else
            Hint(Loc.GetOr("research3_hint_start", "Таймер идёт и без тебя — можно выйти из игры."));
    }

    private void SetupQueueAction(ResearchLabManager manager)
    {
        var (refusal, lack) = (ResearchInfo.QueueRefusal(manager, Index), ResearchInfo.ShortfallOf(manager, Index));
        Offer(ActionKind.Queue, Loc.GetOr("research_btn_queue", "В ОЧЕРЕДЬ"), refusal is null && lack == 0 ? queueTint : blockedTint);
        if (refusal is not null)
            Hint(refusal, textColor);
        else if (lack > 0)
        {
            Hint(ResearchInfo.Lacking(lack), badColor);
            costText.Color = badColor;
        }
        else
            Hint(
                Loc.GetOr(
                    "research_hint_queue",
                    "Начнётся после «{0}». Деньги спишутся сейчас, отмена вернёт их.",
                    manager.PipelineLastTitle
                )
            );
    }

    private void SetupGemAction(ResearchLabManager manager)
    {
        var lack = ResearchInfo.ShortfallOf(manager, Index);
        var label = Loc.GetOr("research_btn_buy_gems", "КУПИТЬ ЗА {0} СЛИТКОВ", manager.GetEntryGemsCost(Index));
        Offer(ActionKind.BuyForGems, label, lack > 0 ? queueTint : startTint);
        if (lack > 0)
            Hint(Loc.GetOr("research_hint_gems_lack", "Не хватает слитков: {0} — докупить можно прямо в окне покупки.", lack), badColor);
        else
            Hint(Loc.GetOr("research_hint_gems", "Рецепт откроется сразу и навсегда — без таймера и очереди."));
    }

    private void SetupProfessionAction(ResearchLabManager manager)
    {
        manager.TryGetLevelRequirement(Index, out _actionProfession, out var required, out var current);
        var name = ProfessionUtil.LocalizedName(_actionProfession);
        Offer(ActionKind.OpenProfession, Loc.GetOr("research_btn_profession", "ОТКРЫТЬ ПРОФЕССИЮ"), gotoTint);
        Hint(
            Loc.GetOr(
                "research_hint_level",
                "Нужен {0} {1}-го уровня, сейчас {2}-й. Уровень растёт от работы в профессии.",
                name,
                required,
                current
            ),
            badColor
        );
    }

    private void SetupMapAction(ResearchEntry entry)
    {
        if (MinimapUI.Instance is not null && ResearchInfo.FindUseTarget(entry) is not null)
            Offer(ActionKind.ShowOnMap, Loc.GetOr("research3_btn_map", "ПОКАЗАТЬ НА КАРТЕ"), gotoTint);
        var hint = entry.recipe is { } recipe
            ? Loc.GetOr(
                "research_hint_done_recipe",
                "Изучено навсегда. Делается на минизаводе, линия «{0}».",
                MiniFactoryLineUtil.LocalizedName(recipe.line)
            )
            : Loc.GetOr("research3_hint_done", "Изучено — открыто навсегда.");
        Hint(hint, goodColor);
    }

    private void LeadTo(ResearchLabManager manager, int first)
    {
        _actionTarget = first;
        if (first >= 0)
            Offer(ActionKind.Goto, Loc.GetOr("research3_btn_first", "СНАЧАЛА: {0}", manager.TitleAt(first)), gotoTint);
    }

    private void Offer(ActionKind action, string label, Color tint)
    {
        _action = action;
        actionButtonText.Text = label;
        actionButton.BaseColor = tint;
    }

    private void Hint(string text, Color? color = null) => hintText.Show(text, color ?? subColor);
}
