/*
 * Draws one sprite for each node of the talent tree and offers them all as resources under
 * TalentIcons.Folder, named by node id. Draw starts with a disc in the profession's colour and
 * adds a second half for hybrids. A node listed in Signs gets its own sign. Any other is taken for
 * a skill that several professions share, and gets a sign for its effect plus a small badge of its
 * profession.
 */
namespace Quarnby.Content;

/// <summary>A white sign on a disc of the profession's colour, for every node of the tree.</summary>
internal static class TalentPictures
{
    private const string Disc = "M0 12A12 12 0 0 1 24 12A12 12 0 0 1 0 12Z";
    /// <summary>
    /// Half of the disc, cut along the diagonal from top right to bottom left. The ends lie on the
    /// circle at 45 degrees: 12 + 12 * 0.7071 = 20.485 and 12 - 8.485 = 3.515.
    /// </summary>
    private const string LowerHalf = "M20.485 3.515A12 12 0 0 1 3.515 20.485Z";

    // The professions' own colours are too pale to carry white.
    private const float Shade = 0.78f;

    /// <summary>
    /// Keyed by node id. The profession nodes must stay listed, because ProfessionSign reads them
    /// without a check and throws if one is missing. So must any node without a skill, since Draw
    /// goes on to read its effect.
    /// </summary>
    private static readonly Dictionary<string, string> Signs = new()
    {
        ["me"] = "person",
        ["prof_oil"] = "rig",
        ["prof_mine"] = "pickaxe",
        ["prof_wood"] = "axe",
        ["prof_farm"] = "talent_wheat",
        ["oil_double"] = "talent_barrels",
        ["oil_fuel"] = "fuel",
        ["oil_offline"] = "moon",
        ["mine_gold"] = "ingot",
        ["wood_onehit"] = "target",
        ["farm_master"] = "star",
        ["oil_wide"] = "grid",
        ["oil_deep"] = "arrow_down",
        ["oil_fountain"] = "talent_fountain",
        ["oil_dispatcher"] = "radio",
        ["mine_blaster"] = "talent_dynamite",
        ["mine_cart"] = "talent_cart",
        ["mine_goldvein"] = "flash",
        ["mine_artel"] = "people_team",
        ["wood_series"] = "trend_up",
        ["wood_skidder"] = "truck",
        ["wood_felling"] = "wood",
        ["wood_brigade"] = "people_team",
        ["farm_tractorist"] = "talent_tractor",
        ["farm_agronom"] = "sun",
        ["farm_goldenear"] = "crown",
        ["farm_hands"] = "hand",
        ["hybrid_om"] = "factory",
        ["hybrid_ow"] = "build",
        ["hybrid_of"] = "company",
        ["hybrid_mw"] = "home",
        ["hybrid_mf"] = "workshop",
        ["hybrid_wf"] = "talent_tree",
    };

    [Resource(TalentIcons.Folder)]
    private static Sprite[] All() => [.. TalentTree.Nodes.Select(Draw)];

    private static Sprite Draw(TalentTreeNode node)
    {
        var color = node.kind == TalentTreeNodeKind.Center ? Theme.Progress : ProfessionUtil.ColorOf(node.profession);
        List<(string, Color?)> ground = [(Disc, color * Shade)];
        // The disc keeps the colour of node.profession and the half laid over it takes that of
        // hybrid.b, so both professions show.
        if (node.hybrid is { } hybrid)
            ground.Add((LowerHalf, ProfessionUtil.ColorOf(hybrid.b) * Shade));
        var disc = Sprite.FromShapes(node.id, 24, 24, ground);
        if (Signs.TryGetValue(node.id, out var sign))
            return disc.Bearing(Icons.Get(sign), new(0.5f), 0.62f);

        // The badge is darker than the disc, 0.4 against 0.78, so that it stands out where it
        // overlaps.
        var corner = Sprite.FromShapes("corner", 24, 24, [(Disc, color * 0.4f)]).Bearing(ProfessionSign(node), new(0.5f), 0.68f);
        // The sign is smaller and off centre to make room for the badge, which covers 0.79 - 0.21
        // = 0.58 up to 1.0 and so just reaches the edge. An effect that SharedSign doesn't name
        // gets "refresh" without an error.
        return disc.Bearing(Icons.Get(SharedSign(node.skill!.effect)), new(0.47f), 0.58f).Bearing(corner, new(0.79f), 0.42f);
    }

    private static Sprite ProfessionSign(TalentTreeNode node) => Icons.Get(Signs[TalentTree.ProfessionNodeId(node.profession)]);

    /// <summary>Of the skills that several professions have.</summary>
    private static string SharedSign(TalentEffect effect) =>
        effect switch
        {
            TalentEffect.RigSpeedPct or TalentEffect.HarvestSpeedPct => "speed",
            TalentEffect.RigWearPct or TalentEffect.ToolWearPct => "shield",
            TalentEffect.CarrySpeedPct => "run",
            TalentEffect.ExtraPackPct => "plus",
            _ => "refresh",
        };
}
