/*
 * Puts a stand for each party customer into the scene and supplies the figure that is seen there.
 * AddTo runs through the table and Build makes the node with its trigger, map sign, marks and NPC
 * component, while People answers for the figures of a place. Both get the spot from HauntOf, so
 * figure and trigger coincide.
 */
namespace Quarnby.Content;

/// <summary>The customers of parties, each near his road.</summary>
internal static class PartyStands
{
    private const float DeliverRadius = 30;

    private static readonly CustomerMarks Marks = new(offers: PartyManager.PartyColorHex, waits: PartyManager.PartyColorHex);

    /// <summary>They are guests on lots that have builders of their own. Their figures come with the other people, when the camera is near.</summary>
    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        var stands = scene.Add("PartyCustomers");
        foreach (var customer in PartyCustomers.All)
            Build(stands, customer);
    }

    private static void Build(Node stands, PartyCustomer customer)
    {
        var node = new Node($"Customer_{customer.Id}", stands) { Position = HauntOf(WorldMap.Plan.PlaceOf(customer.PlaceId)).Place };
        node.AddSphereTrigger(0.6f);
        node.OnMap("party_order_offers", "party", PartyManager.PartyColor).SetDisplayName($"npc_{customer.Id}_name");
        var (signs, exclamation, question) = Marks.PutAbove(node);
        // The figure belongs to the place's people and not to this node, hence no body to bind.
        // Delivery reaches 30, far beyond the trigger's 0.6.
        node.Add<PartyOrderNPC>(npc =>
        {
            npc.SetData(PartyCustomers.RecordOf(customer));
            npc.BindVisuals(signs, exclamation, question, body: null, hideBody: false, DeliverRadius);
        });
    }

    [PeoplesPlace("party_square")]
    [PeoplesPlace("port_containers")]
    [PeoplesPlace("forest")]
    private static Haunt[] People(Place place)
    {
        // The id is looked up once, and the delegate then compares strings each time it is asked.
        // With no dialog the left side is null, which equals no id, so he serves nobody.
        var id = PartyCustomer.At(place).Id;
        return [HauntOf(place) with { Serves = () => PartyOrderDialogUI.Instance?.CurrentNpcId == id }];
    }

    private static Haunt HauntOf(Place place)
    {
        var customer = PartyCustomer.At(place);
        var haunt = Haunts.Worker(place, customer.Look, customer.Right, customer.Ahead, 0);
        // Keeps X and Z and takes the point on the land there, so he stands on the ground where
        // the lot is not level.
        return haunt with { Place = Land.On(haunt.Place.X, haunt.Place.Z) };
    }
}
