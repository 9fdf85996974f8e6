namespace Quarnby.Content;

/// <summary>Forester, stonecutter and miner, each before his hut on the way to his zone.</summary>
internal static class HarvestSellers
{
    private static readonly Vector3 Stand = new(0.6f, 0, 4.5f);

    /// <summary>His figure comes with the other people, when the camera is near.</summary>
    [BuildsPlace("forest_seller"), BuildsPlace("quarry_seller"), BuildsPlace("mine_seller")]
    private static void Build(Node plot, Place place)
    {
        var site = HarvestSite.Of(place);
        var seller = new Node("Seller", plot) { LocalPosition = Stand };
        seller.AddSphereTrigger(0.6f);
        seller.OnMap(site.NameKey, site.Icon, MapPoints.Harvest);
        seller.Add<LumberjackNpc>(npc =>
        {
            npc.packType = site.Resource;
            npc.permitUnlockId = site.Permit;
            npc.promptKey = site.Trade + "_prompt";
            npc.titleKey = site.Trade + "_title";
            npc.hintKey = site.Trade + "_hint";
            npc.permitBuyKey = site.Trade + "_permit_buy";
            npc.permitOwnedKey = site.Trade + "_permit_owned";
            npc.portrait = () => Pictures.Of(FigureKinds.Human, site.Seller, Photo.Portrait);
            npc.iconRoot = OverheadMarker.PutOn(seller, site.Icon, MapPoints.Harvest, new(0, 2.4f, 0));
        });
    }

    [PeoplesPlace("forest_seller"), PeoplesPlace("quarry_seller"), PeoplesPlace("mine_seller")]
    private static Haunt[] People(Place place) => [Haunts.Worker(place, HarvestSite.Of(place).Seller, Stand.X, Stand.Z, 0)];

    [DressesPlace("forest_seller"), DressesPlace("quarry_seller"), DressesPlace("mine_seller")]
    private static void Dress(Plot plot)
    {
        var site = HarvestSite.Of(plot.Place);
        plot.Add(site.IsWood ? HarvestModels.Cabin : HarvestModels.StoneHut, 0, -2);
        plot.Write(new(site.Trade + "_title", HarvestModels.HutBoard + new Vector3(0, 0, -2), 3.2f, 0.55f));
        plot.Add(site.IsWood ? HarvestModels.AxeRack : HarvestModels.PickRack, 3, 3.4f, -12);
        plot.Add(WorkModels.Workbench, -3.2f, 3.2f, 8);
        plot.Add(StreetProps.YardLamp, 6, 5, -70);
        plot.Add(WorkModels.Wheelbarrow, -6, 5, 50);
        plot.Add(
            site.IsWood ? HarvestModels.LogStack
                : site.Resource == ResourceType.Ore ? PitModels.OreHeap
                : PitModels.Blocks,
            -9,
            -2,
            80
        );
        plot.Add(
            site.IsWood ? HarvestModels.Sawhorse
                : site.Resource == ResourceType.Ore ? PitModels.Tub
                : WorkModels.Pallets,
            7.5f,
            1,
            30
        );
        plot.Add(site.IsWood ? ParkedCars.Tractor : ParkedCars.Van, 10.5f, -4, 8, Palette.Teal.Color);
        foreach (var (right, ahead) in ((float, float)[])[(-12, -10), (-4, -10.5f), (7, -11)])
        {
            plot.Add(PlantProps.StreetTrees[0], right, ahead, right * 30);
            plot.Add(PlantProps.Bushes[0], right + 3, ahead + 1.5f);
        }
    }
}
