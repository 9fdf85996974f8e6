/*
 * Ties a place in the street to a building: it shows the building's name and free flats on a sign,
 * opens the purchase panel and gives the spot for leaving. Active zones enter themselves in a
 * static list, through which FindByBuildingId gets from an id to a zone. The sign is written once
 * at the start and again whenever units, the player's flat or the language change.
 */
namespace Quarnby;

/// <summary>The ground before the house's door, with the sign that counts its free flats.</summary>
public sealed class ApartmentBuildingZone : Component
{
    private static readonly List<ApartmentBuildingZone> Zones = new(2);

    /// <summary>None: the manager's.</summary>
    public ApartmentBuildingData? building;
    public Label? signText;

    /// <summary>Where the player stands when he has left a flat.</summary>
    public Node? exitSpawn;
    public string signFormatKey = "apt_sign_fmt";

    /// <summary>
    /// The zone's own building goes before the manager's; with neither it is null, and BuildingId
    /// becomes "".
    /// </summary>
    public ApartmentBuildingData? Building => building ?? ApartmentManager.Instance?.Building;
    public string BuildingId => Building?.buildingId ?? "";
    /// <summary>
    /// Falls back to the zone's own node when no live spawn is set, so there is a place to stand in
    /// either case.
    /// </summary>
    public Node ExitSpawn => exitSpawn.Live ?? Node;

    [AtStart(StartStage.Earliest)]
    private static void ResetStatics() => Zones.Clear();

    protected override void Activated() => Zones.Add(this);

    protected override void Started()
    {
        Listen(ApartmentManager.Instance?.OnUnitsUpdated, UpdateSign);
        Listen(ApartmentManager.Instance?.OnApartmentChanged, UpdateSign);
        Listen(LocalizationManager.OnLanguageChanged, UpdateSign);
        // The signals tell only of later changes, so the first text has to be written here.
        UpdateSign();
    }

    protected override void TriggerEntered(Collider other)
    {
        if (ZoneAccessHint.IsLocalPlayerDrivenVehicle(other))
            ZoneAccessHint.Show("apt_hint_on_foot", "Домофон — пешком. Выйдите из машины");
    }

    /// <summary>
    /// Pairs with Activated; without it the search could return a zone that is no longer active.
    /// </summary>
    protected override void Deactivated() => Zones.Remove(this);

    /// <summary>
    /// Gives the zone activated first if several share the id, and null if none has it.
    /// </summary>
    public static ApartmentBuildingZone? FindByBuildingId(string buildingId) => Zones.Find(zone => zone.BuildingId == buildingId);

    public void OpenPanel()
    {
        if (ApartmentManager.Instance is null)
            Log.Warning("[ApartmentBuildingZone] ApartmentManager нет в сцене — панель не открыть.");
        else
            ApartmentPanelUI.Show();
    }

    public void UpdateSign()
    {
        var name = Building?.DisplayName ?? "";
        // The arm for no free flats must come first, since the next one matches that case too.
        // With 3 of 40 free the sign shows both numbers, with 0 of 40 the sold-out text. Until the
        // units are loaded it shows the name alone, not a misleading count.
        signText?.Text = ApartmentManager.Instance switch
        {
            { UnitsLoaded: true, FreeCount: 0 } => Loc.GetOr("apt_sign_sold_out", "{0}\nВсе квартиры проданы", name),
            { UnitsLoaded: true } flats => Loc.GetOr(signFormatKey, "{0}\nСвободно {1} из {2}", name, flats.FreeCount, flats.TotalUnits),
            _ => name,
        };
    }
}
