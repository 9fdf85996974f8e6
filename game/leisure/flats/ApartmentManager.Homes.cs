namespace Quarnby;

// A flat is at one server. While the player is at another it rests, with what is under way there, and he may have a second one here.
public sealed partial class ApartmentManager
{
    /// <summary>What rests at other servers: flats, and purchases without an answer.</summary>
    public IReadOnlyList<ApartmentHome> Elsewhere => _save.elsewhere;

    /// <summary>The store sells one elite flat, wherever it is.</summary>
    public bool HasStoreFlatElsewhere => _save.elsewhere.Exists(static home => home.IsPaidInStore);

    /// <summary>Of all flats, wherever they are.</summary>
    public long NetWorthValue => _save.Homes.Where(static home => home.HasApartment).Sum(WorthOf);

    public string AddressOf(ApartmentHome home) =>
        home.HasApartment ? Loc.GetOr("apt_address_fmt", "{0}, кв. {1}", Building.DisplayName, home.unit) : "";

    private long WorthOf(ApartmentHome home)
    {
        var (worth, tier) = (home.pricePaid, Building.TierIndexOf(home.unit));
        if (home.paidWithIap || worth < 1)
            worth = Balance.apartmentTierNetWorth.ElementAtOrDefault(tier) is > 0 and var listed ? listed : GetTierPrice(tier);
        return (long)(Math.Clamp(Balance.apartmentFurnitureNetWorthFactor, 0, 1) * home.furnitureValueCached)
            + (long)(Math.Clamp(Balance.apartmentNetWorthFactor, 0, 1) * worth);
    }

    private void FindHome()
    {
        // Who plays without a server stays where he was.
        if (ServerLink.Choice == ServerLink.Nowhere || ApartmentSession.IsOwner)
            return;
        var home = _save.HomeHere(ApartmentService.MyUid);
        if (home != _save && !(home is null && _save.IsEmpty))
            MoveTo(home);
        _save.server = ServerLink.Place;
    }

    /// <summary>
    /// An earlier version didn't note where a flat is. The server that has it proves that; what another one doesn't know is taken to be
    /// on this computer.
    /// </summary>
    /// <param name="unit">The player's flat according to this server; 0 for none.</param>
    private void PlaceUnproven(string bid, int unit, long since)
    {
        if (_save is { IsEmpty: false, user: "" } && !ServerLink.IsOwnServer && !_save.Is(bid, unit, since))
        {
            _save.server = ServerLink.PlaceOf(ServerLink.ThisComputer);
            MoveTo(null);
        }
        if (_save.IsEmpty && _save.elsewhere.Find(home => home.user.Length == 0 && home.Is(bid, unit, since)) is { } proven)
            MoveTo(proven);
    }

    private void MoveTo(ApartmentHome? home)
    {
        _save.MoveTo(home);
        OnDoorCodeChanged.Raise();
        OnApartmentChanged.Raise();
    }
}
