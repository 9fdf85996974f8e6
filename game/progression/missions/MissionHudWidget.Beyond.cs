namespace Quarnby;

// When nothing is left in the journal, the card names the next league, and after the last one the customers' work.
public sealed partial class MissionHudWidget
{
    private void ShowBeyond()
    {
        if (LeaderboardManager.Instance is { } ranking && ranking.GetNextLeague() is { } league)
            ShowLeague(ranking, league);
        else if (ContractManager.Instance is { HasOfferToTake: true })
            ShowOffers();
        else
            ShowEmpty();
    }

    private void ShowLeague(LeaderboardManager ranking, LeagueInfo league)
    {
        PrepareOverride(league.leagueIcon, league.displayName, OpenRanking);
        ShowLines(
            LeaderboardPanelUI.NameNext(league).Replace('\n', ' '),
            LeaderboardPanelUI.FormatMoney(ranking.PlayerNetWorth),
            ranking.GetProgressToNextLeague()
        );
    }

    private void ShowOffers()
    {
        PrepareOverride(contractTaskIcon, Loc.Get("contracts_title"), OpenContracts);
        ShowLines(Loc.Get("mission_step_contract_take"), "", 0);
    }

    private static bool OpenRanking()
    {
        LeaderboardPanelUI.Instance?.Open();
        return LeaderboardPanelUI.Instance is not null;
    }
}
