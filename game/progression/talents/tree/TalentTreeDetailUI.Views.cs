/*
 * Fills the detail pane for the selected talent tree node, with one method each for skills,
 * milestone options, hybrids, professions and the centre. Show clears the bars, extra text, hint
 * and action beforehand, so a method sets only the optional pieces its node needs and may return
 * early. Header, state and description are not cleared, so each method has to set them on every
 * path. Points staged but not confirmed are added to confirmed ones for skills, professions and
 * the centre, while milestones and hybrids show confirmed points only. An action chosen here
 * becomes a visible button after the method returns.
 */
namespace Quarnby;

// What is told of each kind of node.
public sealed partial class TalentTreeDetailUI
{
    private static string Soon => Loc.GetOr("research_state_soon", "Скоро");
    private static string Locked => Loc.GetOr("research3_state_locked", "ЗАКРЫТО");
    private static string ComesLater => Loc.GetOr("research_err_soon", "Появится в следующем обновлении");
    private static string AppliesOnConfirm => Loc.GetOr("talent_tree_hint_add", "Очки применятся после «Подтвердить»");

    private StagedTalents Staged => _panel.Staged;

    public static string BranchLine(ProfessionType profession) =>
        Loc.GetOr("research_tree_branch", "Ветка: {0}", ProfessionUtil.LocalizedName(profession));

    /// <summary>
    /// The range relies on the order of the enum: Oil is included and Farm is not. Professions
    /// outside it get an empty string.
    /// </summary>
    public static string SourceHint(ProfessionType profession) =>
        profession is >= ProfessionType.Oil and < ProfessionType.Farm ? TalentLevelRowUI.SourceHint(profession) : "";

    private static string FreeInBranch(int points) => Loc.GetOr("talent_tree_free_branch", "Свободно в ветке: {0}", points);

    private static string CapReached(int used, TalentManager talents) =>
        Loc.GetOr("talent_tree_hint_cap", "Достигнут общий лимит: {0} из {1} очков", used, talents.TotalCap);

    private static string Toward(ProfessionType profession, int spent, int threshold) =>
        Loc.Line($"{ProfessionUtil.LocalizedName(profession)}  {spent} / {threshold}");

    /// <summary>
    /// A whole of zero counts as 1, which avoids a division by zero. The result can pass 1, as 30
    /// of 20 gives 1.5; the bar setters clamp it.
    /// </summary>
    private static float Share(int part, int whole) => (float)part / Math.Max(1, whole);

    /// <summary>
    /// Wraps the text in colour markup only when reached, otherwise leaving it to the label's own
    /// colour.
    /// </summary>
    private string Colored(string text, bool reached) => reached ? $"<color=#{goodColor.ToHex()}>{text}</color>" : text;

    private void ShowSkill(TalentNode skill, TalentManager talents, ProfessionManager professions)
    {
        var staged = Staged.GetPending(skill.id);
        // Confirmed rank plus staged points, so the state, description and hints show the skill as
        // it would be after confirming. Rank 3 with 2 staged reads as 5.
        var total = talents.GetRank(skill.id) + staged;
        var kind = Loc.GetOr("talent_tree_kind_skill", "НАВЫК");
        SetHeader(TalentCatalog.NodeName(skill), BranchLine(skill.profession), kind, _panel.ColorOf(skill.profession));
        if (!skill.implemented)
            SetState(Soon, lockedColor);
        else
            SetState(
                $"{total} / {skill.cap}",
                total >= skill.cap ? doneColor
                    : staged > 0 ? pendingColor
                    : availableColor
            );
        // Describes the skill at the staged total; below the cap, a second text shows the same
        // skill at its cap. At the cap that line stays hidden, as Clear left it.
        descText.Text = TalentCatalog.NodeDesc(skill, total);
        if (total < skill.cap)
            extraText.ShowOrHide(Loc.GetOr("talent_tree_at_max", "На максимуме: {0}", TalentCatalog.NodeDesc(skill, skill.cap)));

        // The two out values tell which limit is in the way, the profession's level or the overall
        // cap, and the hints below choose their wording by them.
        var hasRoom = Staged.RoomFor(skill, out var byLevel, out var byCap) > 0;
        minusButton.IsInteractable = staged > 0;
        // Room for a single point is enough to enable all three adding buttons, the step of five
        // included.
        plusButton.IsInteractable = plusFiveButton.IsInteractable = maxButton.IsInteractable = hasRoom;
        pendingText.Text = staged > 0 ? Loc.GetOr("talent_pending_fmt", "К подтверждению: +{0}", staged) : "";

        // The order decides which reason wins. At the cap with points still staged, the middle
        // cases are skipped and the last one says the points apply on confirming. With nothing
        // staged, the last case is reached only when both limits leave room, and it shows the
        // smaller: byLevel 3 and byCap 2 give 2.
        if (staged == 0 && !skill.implemented && !hasRoom)
            SetHint(ComesLater, subColor);
        else if (total >= skill.cap && staged == 0)
            SetHint(Loc.GetOr("talent_tree_hint_maxed", "Навык на максимуме"), goodColor);
        else if (total < skill.cap && byLevel < 1)
            HintAtLevel(skill.profession, talents, professions);
        else if (total < skill.cap && byCap < 1)
            HintAtCap(talents);
        else
            SetHint(staged > 0 ? AppliesOnConfirm : FreeInBranch(Math.Min(byLevel, byCap)), subColor);
    }

    /// <summary>
    /// Counts staged points as invested too, so level 12 with 9 confirmed and 3 staged shows 12 and
    /// 12, which explains why nothing is free.
    /// </summary>
    private void HintAtLevel(ProfessionType profession, TalentManager talents, ProfessionManager professions) =>
        SetHint(
            Loc.GetOr(
                "talent_tree_hint_no_points",
                "Нет свободных очков: уровень профессии {0}, вложено {1}. Очко даёт каждый уровень.",
                professions.GetLevel(profession),
                talents.GetSpent(profession) + Staged.PendingOf(profession)
            ),
            badColor
        );

    /// <summary>
    /// Explains the overall cap in red: the scaling line if effects are scaled, otherwise used
    /// points against the cap. It may also set a VIP action, which Show turns into a button later.
    /// </summary>
    private void HintAtCap(TalentManager talents)
    {
        var used = talents.GetTotalSpent() + Staged.TotalPending;
        SetHint(talents.IsEffectScaled ? TalentTreePanelUI.ScaleLineText(talents) : CapReached(used, talents), badColor);
        ShowVipAction(talents);
    }

    /// <summary>
    /// Tests run from strongest to weakest: threshold not reached, milestone suppressed, nothing
    /// chosen yet, this side chosen, twin chosen. Only the third offers the choice.
    /// </summary>
    private void ShowOption(TalentMilestone milestone, int side, TalentManager talents)
    {
        var (option, color) = (milestone.Option(side), _panel.ColorOf(milestone.profession));
        var (spent, choice) = (talents.GetSpent(milestone.profession), talents.GetMilestoneChoice(milestone.id));
        var kind = Loc.GetOr("talent_milestone_title", "Веха {0}", milestone.threshold);
        // A negative choice means none was made, so this text exists only when the other side was
        // taken.
        var twinTaken =
            choice >= 0 && choice != side
                ? Loc.GetOr("talent_tree_ms_other", "Взят второй вариант вехи: «{0}»", TalentCatalog.OptionName(milestone.Option(choice)))
                : null;
        // The default hint, which the cases below may replace or drop before it is shown at the
        // end.
        var hint = option.implemented ? null : ComesLater;
        SetHeader(TalentCatalog.OptionName(option), BranchLine(milestone.profession), kind, color);
        descText.Text = TalentCatalog.OptionDesc(option);

        if (!talents.IsMilestoneReached(milestone))
        {
            SetState(Locked, lockedColor);
            extraText.ShowOrHide(Loc.GetOr("talent_milestone_locked", "Откроется на {0} очках, сейчас {1}", milestone.threshold, spent));
            // With 15 confirmed points and a threshold of 20 the bar reads 15 / 20 and fills to
            // 0.75.
            SetBarA(Toward(milestone.profession, spent, milestone.threshold), Share(spent, milestone.threshold), color);
        }
        else if (talents.IsMilestoneSuppressed(milestone))
        {
            SetState(Loc.GetOr("talent_ms_off_state", "ВЫКЛЮЧЕНО"), lockedColor);
            extraText.ShowOrHide(TalentTreePanelUI.MilestoneOffText(talents, milestone));
            // The extra text already explains the suppression here, so a taken twin is told in the
            // hint and goes before the notice that the option comes later.
            hint = twinTaken ?? hint;
            ShowVipAction(talents);
        }
        else if (choice < 0)
        {
            SetState(Loc.GetOr("research3_state_available", "ДОСТУПНО"), availableColor);
            extraText.ShowOrHide(Loc.GetOr("talent_milestone_choose", "Выбери одно — до переобучения"));
            SetAction(ActionKind.Choose, Loc.GetOr("talent_tree_btn_choose", "ВЫБРАТЬ"), chooseTint);
        }
        else if (choice == side)
            SetState(Loc.GetOr("talent_milestone_chosen", "Выбрано"), doneColor);
        else
        {
            SetState(Locked, lockedColor);
            extraText.ShowOrHide(twinTaken);
            // The extra text already names the twin, so the hint is dropped, the notice for an
            // unfinished option included.
            hint = null;
        }
        SetHint(hint, subColor);
    }

    private void ShowHybrid(TalentHybrid hybrid, TalentManager talents)
    {
        // Both bars measure against one shared threshold: at 10, with 12 and 7 points, they fill
        // to 1 and 0.7.
        var (threshold, spentA, spentB) = (TalentManager.HybridThreshold, talents.GetSpent(hybrid.a), talents.GetSpent(hybrid.b));
        var branches = $"{ProfessionUtil.LocalizedName(hybrid.a)} + {ProfessionUtil.LocalizedName(hybrid.b)}";
        SetHeader(TalentCatalog.HybridName(hybrid), branches, Loc.GetOr("talent_tree_kind_hybrid", "СВЯЗКА"), kindColor);
        descText.Text = TalentCatalog.HybridDesc(hybrid);
        SetBarA(Toward(hybrid.a, spentA, threshold), Share(spentA, threshold), _panel.ColorOf(hybrid.a));
        SetBarB(Toward(hybrid.b, spentB, threshold), Share(spentB, threshold), _panel.ColorOf(hybrid.b));
        if (talents.IsHybridActive(hybrid))
        {
            SetState(Loc.GetOr("talent_hybrid_on", "Активна"), doneColor);
            // Nothing more to explain for an active hybrid; extra text and hint stay hidden from
            // Clear.
            return;
        }
        SetState(hybrid.implemented ? Locked : Soon, lockedColor);
        // The threshold is reused as {0} on both sides, giving 12/10 · 7/10 for the same numbers.
        extraText.ShowOrHide(Loc.GetOr("talent_hybrid_req", "Нужно по {0} в обеих: {1}/{0} · {2}/{0}", threshold, spentA, spentB));
        SetHint(hybrid.implemented ? null : ComesLater, subColor);
    }

    private void ShowProfession(ProfessionType profession, TalentManager talents, ProfessionManager professions)
    {
        var (level, color) = (professions.GetLevel(profession), _panel.ColorOf(profession));
        var title = Loc.GetOr("profession_level_up", "{0}: уровень {1}", ProfessionUtil.LocalizedName(profession), level);
        SetHeader(title, BranchLine(profession), Loc.GetOr("talent_tree_kind_profession", "ПРОФЕССИЯ"), color);
        if (TalentTreeViewUI.IsSoon(profession))
        {
            SetState(Soon, lockedColor);
            descText.Text = Loc.GetOr("talent_farm_soon", "Фермер — этап 2: поле, мельница и пекарня появятся позже");
            // Leaves before the bars and the action, so a profession that is not out yet shows
            // neither.
            return;
        }

        var (exp, toNext) = (professions.GetExpInLevel(profession), professions.GetExpToNext(profession));
        // A next step below 1 also counts as maxed, so the experience line never shows a target of
        // zero.
        var maxed = level >= ProfessionManager.MaxLevel || toNext < 1;
        // Free points go before the maximum, so a profession at its top level still tells the
        // player there is something to spend.
        if (Staged.FreeIn(profession) is > 0 and var free)
            SetState(FreeInBranch(free), availableColor);
        else if (maxed)
            SetState(Loc.GetOr("prof_hud_max", "максимум"), doneColor);
        else
            SetState(Loc.GetOr("talent_level_fmt", "ур. {0}", level), lockedColor);
        var gives = Loc.GetOr("talent_lvl_row_hint", "Каждый уровень даёт 1 очко талантов и +1 к уровню игрока.");
        descText.Text = $"{gives} {SourceHint(profession)}";
        extraText.ShowOrHide(ResearchGates(level));

        if (maxed)
            SetBarA(Loc.GetOr("rig_upgrade_max_level", "Максимальный уровень"), 1, color);
        else
            SetBarA(Loc.GetOr("talent_lvl_row_exp", "Опыт {0} / {1}", exp, toNext), professions.GetProgress01(profession), color);
        // The label prints the cap as well, so it is raised to at least 1 here and not just inside
        // Share.
        var (used, cap) = (talents.GetSpent(profession) + Staged.PendingOf(profession), Math.Max(1, TalentCatalog.TreeCap(profession)));
        SetBarB(Loc.GetOr("talent_points_fmt", "Вложено {0} из {1}", used, cap), Share(used, cap), color);
        // The action is offered only while a research panel exists to open.
        if (ResearchLabPanelUI.Instance is not null)
            SetAction(ActionKind.OpenResearch, Loc.GetOr("talent_tree_btn_research", "ВЕТКА ИССЛЕДОВАНИЙ"), gotoTint);
    }

    /// <summary>
    /// Gives two lines, master first and legendary second, each turned green once the level meets
    /// its requirement. With requirements of 10 and 20, level 15 colours just the first.
    /// </summary>
    private string ResearchGates(int level)
    {
        var master = RecipeBookManager.RequiredProfessionLevel(RecipeTier.Master);
        var legend = RecipeBookManager.RequiredProfessionLevel(RecipeTier.Legendary);
        return Colored(Loc.GetOr("talent_tree_gate_master", "Ур. {0} — мастерские исследования", master), level >= master)
            + "\n"
            + Colored(Loc.GetOr("talent_tree_gate_legend", "Ур. {0} — легендарные исследования", legend), level >= legend);
    }

    /// <summary>
    /// Sums up all branches: staged points count as used, and the bar measures them against the
    /// overall cap.
    /// </summary>
    private void ShowCenter(TalentManager talents)
    {
        var (used, free) = (talents.GetTotalSpent() + Staged.TotalPending, Staged.FreeTotal());
        SetHeader(TalentTreePanelUI.PlayerLevelLine, null, Loc.GetOr("talent_tree_kind_player", "ИГРОК"), kindColor);
        SetState(Loc.GetOr("talent_free_fmt", "Свободно всего: {0}", free), free > 0 ? availableColor : lockedColor);
        descText.Text = TalentTreePanelUI.HelpText(talents);
        SetBarA(TalentTreePanelUI.PointsLine(talents, used), Share(used, talents.TotalCap), kindColor);
        // Scaling goes before the cap notice. The VIP action is decided separately, so the scaling
        // hint can stand without a button when no renewal is to be shown.
        if (talents.IsEffectScaled)
            SetHint(TalentTreePanelUI.ScaleLineText(talents), badColor);
        else if (talents.ShouldOfferVipCap())
            SetHint(CapReached(used, talents), subColor);
        ShowVipAction(talents);
    }
}
