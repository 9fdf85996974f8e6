namespace Quarnby;

/// <summary>Of several places that would do, the one nearest to the player; the first of equals, and the first without a player.</summary>
internal static class NearestPlace
{
    /// <summary>Whoever is on his way to one isn't turned round on it: another has to be so much nearer.</summary>
    private const float TimesNearer = 2;

    public static MissionWorldTarget? OfMission(string missionId) =>
        Among(MissionWorldTarget.GetAll().Where(target => target.HasMissionId(missionId)));

    public static ContractNPC? CustomerWithOffer() =>
        Among(
            (ContractManager.Instance?.Npcs ?? [])
                .Where(static customer => customer.HasOffer)
                .Select(static customer => ContractNPC.FindByNpcId(customer.Data.npcId))
                .OfType<ContractNPC>()
        );

    public static RefineryController? Refinery() => Among(RefineryController.All);

    public static OilRigController? Rig() => Among(OilRigController.All);

    /// <summary>Of those that are closest to getting one.</summary>
    public static OilRigController? RigForTank()
    {
        var without = OilRigController.All.Where(static rig => rig.IsPlayerOwned && !rig.TankBuilt).ToList();
        return Among(without.Where(rig => rig.RigTier == without.Max(static one => one.RigTier)));
    }

    public static DrillingSiteController? FreeSite() =>
        Among(DrillingSiteController.All.Where(static site => site.State < DrillingSiteState.Building));

    /// <summary>The forest, the quarry or the mine: where he has begun, else one whose goods are taken, else one that he has a permit for.</summary>
    public static HarvestZoneController? Harvest()
    {
        var open = HarvestZoneController.All.Where(static zone => zone.HasPermit).ToList();
        var taken = open.Where(static zone => Intake.TakesLoad(zone.PackResourceType)).ToList();
        return Among(taken.Where(static zone => Carrier.Units(zone.PackResourceType, HaulPlace.None) > 0))
            ?? Among(taken)
            ?? Among(open)
            ?? Among(HarvestZoneController.All);
    }

    public static ItemShopNPC? BarterShop() => Among(ItemShopNPC.All.Where(static shop => shop.Catalog is { HasBarter: true }));

    public static LumberjackNpc? PermitSeller(string unlockId) =>
        Among(LumberjackNpc.All.Where(seller => seller.permitUnlockId == unlockId));

    /// <summary>One where the building stands, rises or may be built. One that is or isn't built, as wanted, goes first.</summary>
    public static BuildingSlot? Slot(BuildingType type, bool built)
    {
        if (type == BuildingType.None || ConstructionManager.Instance is not { } construction)
            return null;
        var slots = construction.RegisteredSlots.Where(slot => Suits(slot, type));
        return Among(slots.Where(slot => slot.IsBuilt == built)) ?? Among(slots);
    }

    private static bool Suits(BuildingSlot slot, BuildingType type) =>
        slot.IsEmpty ? slot.AllowedBuildingType == type || slot.AllowedBuildingType == BuildingType.None : slot.BuildingType == type;

    private static T? Among<T>(IEnumerable<T> places)
        where T : Component =>
        MapManager.Instance?.PlayerTransform is { } player
            ? places.MinBy(place =>
                Vector3.Distance(place.Node.Position, player.Position) / (place.Node == HudTaskFocus.Now.Target ? TimesNearer : 1)
            )
            : places.FirstOrDefault();
}
