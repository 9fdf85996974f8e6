namespace Quarnby;

// Whoever comes back to the public world and is alone there, though others play on this server, looks for them.
public sealed partial class MultiplayerConnector
{
    /// <summary>By then all who were cut off together have tried to come back.</summary>
    private const float CompanyWaitSeconds = 60;
    private const float ReturnSeconds = 5;

    private Routine? _companySearch;

    private bool IsMissingCompany =>
        IsOnline
        && PrivateTarget is null
        && RemotePlayerCount == 0
        && PartyManager.Instance is not { HasParty: true }
        && Rooms.PlayersOnline > 1;

    private void SearchCompanyLater()
    {
        _companySearch?.Stop();
        _companySearch = Run(SearchCompany());
    }

    /// <summary>A choice made anew leads to the fullest public room. Rooms of friends are entered only by choice.</summary>
    private IEnumerator<Wait> SearchCompany()
    {
        yield return Wait.Seconds(CompanyWaitSeconds);
        if (!IsMissingCompany)
            yield break;
        SwitchRoom();
        yield return Wait.Seconds(ReturnSeconds);
        if (IsMissingCompany)
            Announce(Loc.Get("mp_others_elsewhere"));
    }
}
