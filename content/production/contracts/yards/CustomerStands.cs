namespace Quarnby.Content;

/// <summary>Each customer at the front of his yard, near enough to the road to be talked to from the cab.</summary>
internal static class CustomerStands
{
    private const float Aside = 3.6f,
        FromStop = 9;

    private static readonly CustomerMarks Marks = new(offers: "#F2C23D", waits: "#4DA6FF");

    /// <summary>His figure comes with the other people, when the camera is near.</summary>
    [BuildsPlace("customer")]
    private static void Build(Node plot, Place place)
    {
        var customer = Customer.At(place);
        var foot = HauntOf(place).Place;
        var node = new Node($"Customer_{customer.Id}", plot) { Position = Land.On(foot.X, foot.Z) };
        node.AddSphereTrigger(0.6f);
        node.OnMap(MapPOIType.ContractNPC).SetDisplayName($"npc_{customer.Id}_name");
        node.Add<ContractNPC>(npc =>
        {
            npc.npcId = customer.Id;
            (npc.iconRoot, npc.exclamationIcon, npc.questionIcon) = Marks.PutAbove(node);
        });
    }

    [PeoplesPlace("customer")]
    private static Haunt[] People(Place place)
    {
        var id = Customer.At(place).Id;
        return [HauntOf(place) with { Serves = () => ContractDialogPanelUI.Instance?.CurrentNpcId == id }];
    }

    [DressesPlace("customer")]
    private static void Dress(Plot plot)
    {
        var front = (plot.Place.Depth / 2) - 1;
        plot.Add(TradeYardModels.NameBoard, -9, front);
        plot.Write(new(Customer.At(plot.Place).YardKey, TradeYardModels.NameField + new Vector3(-9, 0, front), 3.8f, 1) { Lines = 2 });
        plot.Add(StreetProps.YardLamp, 7.5f, front - 1, -70);
    }

    private static Haunt HauntOf(Place place)
    {
        var stop = place.ToLocal(place.Stop.Position.X, place.Stop.Position.Z).Ahead;
        return Haunts.Worker(place, Customer.At(place).Look, Aside, MathF.Max(stop - FromStop, (place.Depth / 2) - 3), -15);
    }
}
