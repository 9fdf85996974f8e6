namespace Quarnby.Content;

/// <summary>Each customer at the front of his yard, near enough to the road to be talked to from the cab.</summary>
internal static class CustomerStands
{
    private const float Aside = 3.6f,
        FromStop = 9;

    private static readonly Model Offers = Mark("exclamation mark", "#F2C23D", BuildExclamation);
    private static readonly Model Waits = Mark("question mark", "#4DA6FF", BuildQuestion);

    /// <summary>His figure comes with the other people, when the camera is near.</summary>
    [BuildsPlace("customer")]
    private static void Build(Node plot, Place place)
    {
        var customer = Customer.At(place);
        var foot = HauntOf(place).Place;
        var node = new Node($"Customer_{customer.Id}", plot) { Position = Land.On(foot.X, foot.Z) };
        node.Add<SphereCollider>(static reach => (reach.Radius, reach.IsTrigger) = (0.6f, true));
        node.OnMap(MapPOIType.ContractNPC).SetDisplayName($"npc_{customer.Id}_name");
        var signs = new Node("Signs", node) { LocalPosition = new(0, 2.35f, 0) };
        node.Add<ContractNPC>(npc =>
        {
            npc.npcId = customer.Id;
            npc.iconRoot = signs;
            npc.exclamationIcon = AddMark(signs, Offers);
            npc.questionIcon = AddMark(signs, Waits);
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

    private static Node AddMark(Node signs, Model model)
    {
        var mark = new Node(model.Name, signs) { IsActive = false };
        mark.Add<ModelRenderer>(r => r.Model = model);
        mark.Add<Bobs>();
        return mark;
    }

    private static Model Mark(string name, string color, Action<ModelKit, Finish> build) =>
        ModelRecipe.Make(
            name,
            kit => BuildMark(kit, (Finish.Of(color, 0.5f) with { Glow = 0.7f }).Flat, build),
            Baking.Floating with
            {
                Levels = 1,
            }
        );

    private static void BuildMark(ModelKit kit, Finish finish, Action<ModelKit, Finish> build)
    {
        kit.Ball(new(0, 0.1f, 0), 0.1f, finish);
        build(kit, finish);
    }

    private static void BuildExclamation(ModelKit kit, Finish finish) =>
        kit.Lathe(finish, 12, (0, 0.27f), (0.06f, 0.29f), (0.125f, 0.78f), (0.1f, 0.86f), (0, 0.89f));

    private static void BuildQuestion(ModelKit kit, Finish finish) =>
        kit.Tube(
            finish,
            0.068f,
            8,
            new(0, 0.28f, 0),
            new(0.02f, 0.41f, 0),
            new(0.16f, 0.53f, 0),
            new(0.2f, 0.67f, 0),
            new(0.14f, 0.79f, 0),
            new(0, 0.84f, 0),
            new(-0.13f, 0.79f, 0),
            new(-0.19f, 0.66f, 0)
        );
}
