namespace Quarnby.Content;

/// <summary>Puts houses on the lots of the plan, each with its own colour.</summary>
internal static class Houses
{
    private static readonly Color[] HousePaints = Colors("#EBDDC0", "#D9B98C", "#A9BDB8", "#E9C99A", "#E3D6BE", "#C9B7A0", "#D8C7B0");
    private static readonly Color[] BlockPaints = Colors("#E3D6BE", "#CBB79A", "#DDD3C4");
    private static readonly Color[] BarnPaints = Colors("#A4493A", "#8B6240", "#9A5B45");

    public static void Place(PropField field)
    {
        var lots = WorldMap.Plan.Lots;
        for (var i = 0; i < lots.Length; i++)
        {
            var (kinds, paints) = lots[i].Kind switch
            {
                "block" => (BlockModels.All, BlockPaints),
                "shop" => (ShopModels.All, HousePaints),
                "barn" => ([BarnModels.Barn], BarnPaints),
                _ => (HouseModels.All, HousePaints),
            };
            // Neighbours differ, whatever the dice say.
            var kind = kinds[(i + (Patches.Dice(i, 0, 11) < 0.3f ? 1 : 0)) % kinds.Length];
            field.Add(kind, FootOf(lots[i]), lots[i].Heading, paints[(int)(Patches.Dice(i, 0, 12) * paints.Length)]);
        }
    }

    /// <summary>On a slope the higher side decides: a door is never buried.</summary>
    private static Vector3 FootOf(HouseLot lot)
    {
        const float reach = 4;
        var (x, z) = (lot.Position.X, lot.Position.Y);
        var highest = float.MinValue;
        for (var corner = 0; corner < 4; corner++)
            highest = MathF.Max(highest, Land.Heights.HeightAt(x + ((corner & 1) == 0 ? -reach : reach), z + ((corner & 2) == 0 ? -reach : reach)));
        return new(x, highest, z);
    }

    private static Color[] Colors(params string[] hex) => [.. hex.Select(Color.Hex)];
}
