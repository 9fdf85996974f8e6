namespace Quarnby;

// What the passport shows. Events only mark a part; it is written once, at the end of the frame.
public sealed partial class PassportPanelUI
{
    public Label globalStandingText = null!;
    public Image characterAvatarImage = null!;
    public Label characterNameText = null!;
    public Label playerNameText = null!;
    public Label levelText = null!;
    public Label levelSumText = null!;
    public Image nextLevelFill = null!;
    public Label nextLevelText = null!;
    public Label talentPointsText = null!;
    public Image companyLogoImage = null!;
    public Label companyNameText = null!;
    public Label companyStatusText = null!;
    public Label leagueNameText = null!;
    public Label leagueBonusText = null!;

    private void RefreshAll()
    {
        _dirtyProgress = _dirtyCompany = true;
        RefreshProfile();
        RefreshWhatChanged();
        globalStandingText.Node.IsActive = false;
        CloudLeaderboardService.Instance?.FetchPlayerStanding(ShowStanding);
    }

    private void RefreshWhatChanged()
    {
        var (progress, company, stats) = (_dirtyProgress, _dirtyCompany, _dirtyStats || _dirtyProgress);
        _dirtyProgress = _dirtyCompany = _dirtyStats = false;
        if (progress && ProfessionManager.Instance is { } professions)
        {
            RefreshLevel(professions);
            RefreshProfessions(professions);
        }
        if (company)
        {
            RefreshCompany();
            RefreshLeague();
        }
        if (stats)
            _sections.ForEach(static section => section.Refresh());
    }

    private void RefreshProfile()
    {
        var character = CharacterBonusManager.Instance?.ActiveCharacter;
        characterAvatarImage.ShowOrHide(character?.icon);
        characterNameText.Text = character?.LocalizedName ?? PassportStats.Nothing;
        playerNameText.ShowOrHide(SaveManager.Instance?.CurrentData?.playerName);
    }

    private void RefreshLevel(ProfessionManager professions)
    {
        levelText.Text = $"{PlayerLevelSystem.Instance?.Level ?? professions.TotalLevels + 1}";
        levelSumText.Text = PassportStats.Of(professions.TotalLevels, professions.MaxTotalLevels);
        var lead = professions.GetLeadProfession();
        nextLevelFill.FillAmount = professions.GetProgress01(lead);
        nextLevelText.Text = professions.GetExpToNext(lead) is > 0 and var toNext
            ? Loc.Pair(ProfessionUtil.LocalizedName(lead), PassportStats.Of(professions.GetExpInLevel(lead), toNext))
            : Loc.GetOr("rig_upgrade_max_level", "Максимальный уровень");
        talentPointsText.Text = Loc.GetOr(
            "passport_talent_points",
            "Очки талантов: {0}",
            TalentManager.Instance?.GetTotalFreePoints() ?? 0
        );
    }

    private void RefreshProfessions(ProfessionManager professions)
    {
        foreach (var row in _rows)
        {
            var one = row.Profession;
            var points = TalentManager.Instance?.GetFreePoints(one) ?? 0;
            row.Set(
                professions.GetLevel(one),
                professions.GetExpInLevel(one),
                professions.GetExpToNext(one),
                points,
                !professions.IsPlayable(one)
            );
        }
    }

    private void RefreshCompany()
    {
        var owner = CompanyManager.Instance is { IsRegistered: true } registered ? registered : null;
        companyNameText.Text = owner?.Data.companyName switch
        {
            null => Loc.GetOr("passport_company_none", "Пока нет компаний"),
            "" => PassportStats.Nothing,
            var name => name,
        };
        companyStatusText.ShowOrHide(
            owner is null ? null : Loc.GetOr("passport_company_registered", "Рег. № {0}", owner.Data.registrationNumber)
        );
        companyLogoImage.ShowOrHide(owner?.CurrentLogo?.icon);
    }

    private void RefreshLeague()
    {
        var league = LeaderboardManager.Instance?.CurrentLeagueInfo;
        var name = league is null ? PassportStats.Nothing : Loc.GetOr(LeagueInfo.NameKeyOf(league.type), league.displayName);
        leagueNameText.Show(name, league?.leagueColor);
        leagueBonusText.ShowOrHide(
            league is { oilPriceBonus: > 0 and var bonus }
                ? Loc.GetOr("passport_league_bonus", "+{0}% к цене нефти", Maths.Round(bonus))
                : null
        );
    }

    private void ShowStanding(int rank, int total)
    {
        if (!IsOpen || rank < 1 || total < 1)
            return;
        var percent = Math.Clamp((int)MathF.Ceiling(rank * 100f / total), 1, 100);
        globalStandingText.ShowOrHide(Loc.GetOr("passport_global_standing", "Топ {0}% кварнбиов мира", percent));
    }
}
