namespace Quarnby;

// When nothing is left in the journal, the card names the next league, and after the last one the customers' work.
public sealed partial class MissionHudWidget
{
    private enum Beyond
    {
        Nothing,
        League,
        Offers,
    }

    private Beyond _beyond;
    private Shown<long> _shownWorth;

    private static Beyond BeyondMissions =>
        LeaderboardManager.Instance?.GetNextLeague() is not null ? Beyond.League
        : ContractManager.Instance is { HasOfferToTake: true } ? Beyond.Offers
        : Beyond.Nothing;

    private Beyond BeyondShown => _shown.IsGoal && _current is null && !IsInvitePending ? _beyond : Beyond.Nothing;

    private bool HasBeyondChanged() =>
        _beyond != BeyondMissions || (_beyond == Beyond.League && _shownWorth.Changes(LeaderboardManager.Instance!.PlayerNetWorth));

    private void ShowBeyond()
    {
        _beyond = BeyondMissions;
        if (_beyond == Beyond.League)
            ShowLeague(LeaderboardManager.Instance!, LeaderboardManager.Instance!.GetNextLeague()!);
        else if (_beyond == Beyond.Offers)
            ShowOffers();
        else
            ShowEmpty();
    }

    private void ShowLeague(LeaderboardManager ranking, LeagueInfo league)
    {
        PrepareOverride(league.leagueIcon, league.displayName);
        ShowLines(
            LeaderboardPanelUI.NameNext(league).Replace('\n', ' '),
            LeaderboardPanelUI.FormatMoney(ranking.PlayerNetWorth),
            ranking.GetProgressToNextLeague()
        );
        _step = NoStep;
    }

    private void ShowOffers()
    {
        PrepareOverride(contractTaskIcon, Loc.Get("contracts_title"));
        ShowLines(Loc.Get("mission_step_contract_take"), "", 0);
        _step = NoStep;
    }
}
