using static Quarnby.Content.RigTemplate;

namespace Quarnby.Content;

/// <summary>The trees and rocks of the three zones. They stand along a track that a truck can drive round.</summary>
internal static class HarvestZones
{
    /// <summary>Metres to the right of the plot's middle and ahead. Saves know them by their order: add only at the end.</summary>
    private static readonly Vector2[] Spots =
    [
        new(-5, 24.5f),
        new(6, 25.2f),
        new(-15, 25.4f),
        new(16, 24.3f),
        new(-10, 13.2f),
        new(1, 14),
        new(11, 12.8f),
        new(-14, 0.6f),
        new(-5, -0.4f),
        new(4, 0.8f),
        new(13, -0.2f),
        new(-21, 14.5f),
        new(22, 15.5f),
        new(-23, 0.2f),
        new(22, 0.9f),
        new(-29, 20),
    ];

    [Resource("Harvest/Nugget")]
    private static Node MakeNugget()
    {
        var nugget = new Node("GoldNugget");
        nugget.Add<ModelRenderer>(static r => (r.Model, r.Glow) = (NodeModels.Nugget, 1));
        nugget.AddSphereTrigger(0.3f);
        nugget.Add<GoldNuggetPickup>();
        nugget.Add<ParticleEmitter>(static glints =>
        {
            (glints.Rate, glints.Life, glints.Size) = (5, 0.9f, 0.07f);
            (glints.Growth, glints.Speed, glints.Width) = (0.2f, 0.7f, 0.2f);
            (glints.Color, glints.IsBright, glints.Drift) = (Theme.Gold, true, 0);
        });
        return nugget;
    }

    [BuildsPlace("harvest")]
    private static void Build(Node plot, Place place)
    {
        var site = HarvestSite.Of(place);
        var zone = plot.Add<HarvestZoneController>(z => Configure(z, site));
        zone.nodes = [.. Spots.Take(site.IsWood ? 16 : 12).Select((spot, i) => AddNode(plot, site, spot, i))];
        if (GraphicsSettings.CanDraw)
            HarvestEffects.AddTo(zone, site);
    }

    private static void Configure(HarvestZoneController zone, HarvestSite site)
    {
        zone.zoneId = site.ZoneId;
        zone.packResourceType = site.Resource;
        zone.permitUnlockId = site.Permit;
        zone.chopPromptKey = site.PromptKey;
        zone.chopSoundMode = ChopSoundMode.AnimationEvent;
        if (!site.IsWood)
            (zone.toolKind, zone.hitSfxId, zone.completeSfxId) = (HarvestToolKind.Pickaxe, "rock_hit", "rock_break");
        if (zone.DropsGoldNuggets)
            zone.nuggetPrefab = Resources.Load<Node>("Harvest/Nugget")!.Get<GoldNuggetPickup>();
    }

    /// <summary>It faces the track, so that its packs lie on the truck's side. What is left of it is solid too: nobody parks where it will grow back.</summary>
    private static HarvestableNode AddNode(Node plot, HarvestSite site, Vector2 spot, int number)
    {
        var node = new Node(site.IsWood ? "Tree" : "Rock", plot);
        var facesRoad = spot.Y is < HarvestModels.TrackRear or > HarvestModels.TrackMiddle;
        node.SetLocalPlace(new(spot.X, 0, spot.Y), Maths.Yaw(facesRoad ? 0 : 180));
        var width = site.IsWood ? 0.6f : 1.7f;
        var whole = Part(node, "Whole", site.Whole[number % site.Whole.Length], default, number * 77).Linked();
        var spent = Part(node, "Spent", site.Spent, default, number * 77).Linked();
        var height = site.IsWood ? 3 : 1.5f;
        Solid(whole, new(0, height / 2, 0), new(width, height, width));
        Solid(spent, new(0, NodeModels.StumpHeight / 2, 0), new(0.7f * width, NodeModels.StumpHeight, 0.7f * width));
        var packs = new Node("Packs", node) { LocalPosition = new(0.9f, 0.15f, (width / 2) + 1.9f) };
        return node.Add<HarvestableNode>(n =>
        {
            (n.readyVisual, n.stumpVisual, n.packSpawnPoint) = (whole, spent, packs);
            n.reach = site.IsWood ? 1.4f : 2.1f;
        });
    }
}
