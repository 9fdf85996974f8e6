/*
 * Fills the port with boats, goods, vehicles and lamps, and names the posts of the people who work
 * there. Place sets all props into the field at fixed map coordinates, while Dockers hands out the
 * posts and carrying routes, whose porters start near the piles. The two share no state, so a pile
 * that moves in Place needs its porter moved in Dockers as well.
 */
namespace Quarnby.Content;

/// <summary>Goods, boats and dockers at both ends of the quay and between its piers, whose own ground stays free for trade.</summary>
internal static class Quay
{
    private static readonly Color[] DrumPaints = [Palette.Red.Color, Palette.Blue.Color, Palette.Teal.Color, Palette.Yellow.Color];

    public static void Place(PropField field)
    {
        // The boats are placed straight from the quay's edge at height 0; everything else here
        // gets its height through Land.On.
        var water = WorldMap.Plan.PortMax.Y;
        field.Add(BoatProps.Coaster, new(576, 0, water + 6.5f), 90);
        field.Add(BoatProps.Tug, new(720, 0, water + 4.6f), 270);
        field.Add(BoatProps.Tug, new(880, 0, water + 4.6f), 90);

        for (var x = 612; x < 834; x += PortModels.RailsLength)
            Put(field, PortModels.Rails, x, water - 10, 0);

        Pile(field, 566, 681, 1);
        Pile(field, 584, 680, 2);
        Pile(field, 713, 681, 3);
        Pile(field, 846, 680, 4);
        Pile(field, 866, 660, 5);
        Put(field, GoodsProps.Forklift, 573, 672.5f, 140);
        Put(field, GoodsProps.Forklift, 724, 674, 300);
        Put(field, GoodsProps.Forklift, 853, 672, 20);
        Put(field, GoodsProps.Pipes, 598, 682, 4);
        Put(field, GoodsProps.Pipes, 728, 683, 0);
        Put(field, GoodsProps.Pipes, 866, 683, 0);
        Put(field, ParkedCars.Tanker, 588, 669.5f, 250, Palette.Red.Color);
        Put(field, ParkedCars.Lorry, 862, 674, 265, Palette.Teal.Color);
        // z steps by 3, so the remainder depends on x alone: 551 and 884 give 3 as the last
        // argument, 897 gives 1. For x above 800 the stacks stand 14 m further on, but the count
        // still uses the z before that.
        foreach (var x in (float[])[551, 884, 897])
        foreach (var z in (float[])[642, 645, 648])
            Port.Stack(field, Land.On(x, z + (x > 800 ? 14 : 0)), 0, 1 + ((int)(x + z) % 3));
        Put(field, StreetProps.YardLamp, 579, 686, 180);
        Put(field, StreetProps.YardLamp, 858, 686, 180);
        foreach (var (x, z) in ((float, float)[])[(552, 655), (603, 685.5f), (889, 649)])
            Put(field, RefineryModels.Floodlights, x, z, 30);
    }

    public static IEnumerable<Haunt> Dockers()
    {
        yield return Porter(Townsfolk.Roughneck, 566, 675.5f, 568, 667);
        // These two stand about 1.2 m apart with headings 180 degrees apart, so move or turn them
        // together.
        yield return new(Townsfolk.Engineer, Pastime.TalkFirst, Land.On(577, 668), 20);
        yield return new(Townsfolk.Driller, Pastime.TalkSecond, Land.On(577.4f, 669.1f), 200);
        yield return Porter(Townsfolk.Driller, 580, 675.5f, 596, 677);
        yield return Porter(Townsfolk.Roughneck, 711, 675.5f, 720, 671);
        yield return new(Townsfolk.Engineer, Pastime.Wait, Land.On(722, 677), 290);
        yield return Porter(Townsfolk.Driller, 845, 675, 850, 668);
        yield return new(Townsfolk.Roughneck, Pastime.Wait, Land.On(856, 677), 220);

        static Haunt Porter(PersonLook look, float x, float z, float toX, float toZ) =>
            new(look, Pastime.Carry, Land.On(x, z), 0) { OtherEnd = Land.On(toX, toZ) };
    }

    /// <summary>Two rows of pallets, some with a second on top.</summary>
    private static void Pile(PropField field, float x, float z, int seed)
    {
        for (var i = 0; i < 8; i++)
        {
            // Asking with i / 2 gives both pallets of a column the same goods and paint. With seed
            // 1 the four columns take blue, teal, yellow and red.
            var dice = Patches.Dice(i / 2, seed, 93);
            var (goods, paint) = (dice < 0.65f ? GoodsProps.Drums : GoodsProps.Sacks, DrumPaints[((i / 2) + seed) % DrumPaints.Length]);
            var foot = Land.On(x + (i / 2 * 1.7f), z - (i % 2 * 1.7f));
            field.Add(goods, foot, 10 * (Patches.Dice(i, seed, 94) - 0.5f), paint);
            // Only the row at z itself, where i is even, can carry a second pallet.
            if (i % 2 == 0 && Patches.Dice(i, seed, 95) < 0.7f)
                field.Add(goods, foot + new Vector3(0, 1.03f, 0), 0, paint);
        }
        Put(field, WorkModels.Crates, x + 8.2f, z - 0.5f, seed * 50);
        Put(field, seed % 2 == 0 ? WorkModels.Pallets : WorkModels.CableDrum, x - 2.4f, z - 1, seed * 35);
    }

    private static void Put(PropField field, Prop prop, float x, float z, float heading, Color? paint = null) =>
        field.Add(prop, Land.On(x, z), heading, paint);
}
