/*
 * Describes the items in code and gives the game its item registry and the timings of the use
 * animations. MakeRegistry builds each entry as a chain: Item creates the data, with its picture
 * and pickup, and Drunk, Smoked, Eaten, InBothHands and Giving then change that same object and
 * return it. The order matters: Drunk, Smoked and Eaten go through Used, which sets a toast as the
 * effect, and Giving replaces it with a timed buff, so Giving has to come last.
 */
namespace Quarnby.Content;

/// <summary>The items. Ids are save keys, and other players are told places in the list: only add to its end.</summary>
/// <remarks>No item lowers a price: a refund after its buff has ended would make money.</remarks>
public static class ItemCatalog
{
    /// <summary>
    /// Fails in the same way when there is no registry yet as when the id is unknown.
    /// </summary>
    public static ItemData Get(string id) => ItemRegistry.Instance?.Find(id) ?? throw new ArgumentException($"There is no item '{id}'.");

    [JoinsGame]
    private static void AddTo(Scene scene)
    {
        scene.Add("PlayerInventory").Add<PlayerInventory>(static bag => bag.defaultPickupPrefab = ItemTemplates.Carton());
        scene.Add("ItemBuffs").Add<ItemBuffManager>();
    }

    /// <summary>
    /// Seeds have no Giving and so keep the toast that Eaten sets; the toy pumpjack skips Used and
    /// is just held.
    /// </summary>
    [Resource(ItemRegistry.ResourcesName)]
    private static ItemRegistry MakeRegistry() =>
        new()
        {
            items =
            [
                Item("beer", ItemModels.Beer, new(0.076f, 0.25f, 0.076f), kg: 0.5f)
                    .Drunk()
                    .Giving(180, run: -5, bonuses: [new(CharacterBonusType.HarvestSpeed, 20)]),
                Item("water", ItemModels.Water, new(0.076f, 0.23f, 0.076f), kg: 0.5f).Drunk().Giving(120, run: 10),
                Item("kvass", ItemModels.Kvass, new(0.098f, 0.2f, 0.098f), kg: 0.5f)
                    .Drunk()
                    .Giving(180, run: 5, bonuses: [new(CharacterBonusType.HarvestSpeed, 10)]),
                Item("energy_drink", ItemModels.EnergyDrink, new(0.066f, 0.17f, 0.066f), kg: 0.3f).Drunk().Giving(180, run: 30),
                Item("coffee", ItemModels.Coffee, new(0.09f, 0.146f, 0.09f), kg: 0.3f)
                    .Drunk()
                    .Giving(300, bonuses: [new(CharacterBonusType.ExpGain, 15)]),
                Item("green_tea", ItemModels.GreenTea, new(0.12f, 0.075f, 0.12f), kg: 0.3f, above: 28)
                    .Drunk()
                    .Giving(600, stacks: 2, bonuses: [new(CharacterBonusType.RigFuelConsumption, -15)]),
                Item("cigarettes", ItemModels.Cigarettes, new(0.072f, 0.12f, 0.03f), kg: 0.1f, stack: 20)
                    .Smoked(ItemModels.LitCigarette, 0.125f)
                    .Giving(300, run: -5, bonuses: [new(CharacterBonusType.OilProductionSpeed, 10)]),
                Item("cigar", ItemModels.Cigar, new(0.17f, 0.03f, 0.03f), kg: 0.1f, stack: 5, turn: 40, above: 45)
                    .Smoked(ItemModels.LitCigar, 0.15f)
                    .Giving(180, stacks: 2, bonuses: [new(CharacterBonusType.OilSellPrice, 5), new(CharacterBonusType.ContractMoney, 5)]),
                Item("samsa", ItemModels.Samsa, new(0.14f, 0.05f, 0.12f), kg: 0.2f, turn: 0, above: 50)
                    .Eaten()
                    .Giving(300, bonuses: [new(CharacterBonusType.ConstructionSpeed, 15)]),
                Item("chocolate", ItemModels.Chocolate, new(0.085f, 0.16f, 0.022f), kg: 0.1f, stack: 20)
                    .Eaten()
                    .Giving(120, run: 10, bonuses: [new(CharacterBonusType.ExpGain, 10)]),
                Item("seeds", ItemModels.Seeds, new(0.08f, 0.16f, 0.08f), kg: 0.1f, stack: 20, above: 24).Eaten(),
                Item("toy_pumpjack", ItemModels.ToyPumpjack, new(0.45f, 0.33f, 0.2f), kg: 3, stack: 1).InBothHands(),
            ],
        };

    /// <summary>
    /// Takes the lengths from the human figure's clips, so a clip of another length needs no new
    /// number here. The hold points are plain numbers and don't follow the clips.
    /// </summary>
    [Resource(ConsumeAnimationLibrary.ResourcesName)]
    private static ConsumeAnimationLibrary MakeAnimations()
    {
        var library = new ConsumeAnimationLibrary();
        Describe(ItemUseAnimation.Drink, atMouth: 0.41f);
        Describe(ItemUseAnimation.Smoke, atMouth: 0.24f);
        return library;

        void Describe(ItemUseAnimation kind, float atMouth)
        {
            // Get has to find a profile for this kind, or the next line throws.
            var (profile, clips) = (library.Get(kind)!, FigureKinds.Human.Clips);
            profile.startSeconds = clips[profile.StartStateName].Length;
            profile.loopSeconds = clips[profile.LoopStateName].Length;
            (profile.loopCycles, profile.holdPoints) = (2, [atMouth]);
        }
    }

    /// <param name="turn">With <paramref name="above"/>: from where its picture is taken.</param>
    private static ItemData Item(string id, Model model, Vector3 size, float kg, int stack = 10, float turn = 20, float above = 14)
    {
        var photo = new Photo(256, 256)
        {
            Turn = turn,
            Above = above,
            Icon = "box",
        };
        // The id also makes the text keys: "beer" gives item_beer_name and item_beer_desc.
        // drawIcon is a function, so the picture is asked for when an icon is wanted and not while
        // the registry is built.
        var item = new ItemData
        {
            itemId = id,
            nameLocKey = $"item_{id}_name",
            fallbackName = id,
            descriptionLocKey = $"item_{id}_desc",
            drawIcon = () => Pictures.Of(model, photo),
            maxStack = stack,
            weightKg = kg,
            canHold = true,
            holdPositionOffset = ItemTemplates.HangingInFist(size),
        };
        // Set after the rest because Pickup takes the item itself.
        item.worldPrefab = ItemTemplates.Pickup(item, model, size);
        return item;
    }

    /// <summary>
    /// Replaces the grip that Item worked out from the size for a thing hanging in one fist.
    /// </summary>
    private static ItemData InBothHands(this ItemData item)
    {
        (item.holdOneHanded, item.holdPositionOffset) = (false, ItemTemplates.BeforeChest);
        return item;
    }

    /// <summary>
    /// Measures the item by the box collider of its pickup, so Item must have set worldPrefab, and
    /// that prefab must have a BoxCollider. The grip in the hand then follows the item's height.
    /// </summary>
    private static ItemData Drunk(this ItemData item)
    {
        var height = item.worldPrefab!.Get<BoxCollider>()!.Size.Y;
        (item.handPropPositionOffset, item.handPropEulerOffset, item.handPropScale) = ItemTemplates.DrinkingGrip(height);
        return item.Used(ItemUseAnimation.Drink, "item_use_drink", "item_drink");
    }

    /// <summary>
    /// The length is that of the lit model and must agree with the one in ItemModels: 0.125 for the
    /// cigarette, 0.15 for the cigar.
    /// </summary>
    private static ItemData Smoked(this ItemData item, Model lit, float length)
    {
        item.handPropPrefab = ItemTemplates.Smoke(lit, length);
        (item.handPropPositionOffset, item.handPropEulerOffset, item.handPropScale) = ItemTemplates.SmokingGrip;
        return item.Used(ItemUseAnimation.Smoke, "item_use_smoke", "item_smoke");
    }

    private static ItemData Eaten(this ItemData item) => item.Used(ItemUseAnimation.None, "item_use_eat", "item_eat");

    /// <summary>
    /// Makes the item a consumable. The toast stands for an item without a buff, and it overwrites
    /// whatever effect was set before.
    /// </summary>
    private static ItemData Used(this ItemData item, ItemUseAnimation animation, string labelKey, string sound)
    {
        (item.category, item.canUse, item.useEffect) = (ItemCategory.Consumable, true, new ItemUseEffect_Toast());
        (item.useAnimation, item.useLocKey, item.useSound) = (animation, labelKey, sound);
        return item;
    }

    /// <summary>
    /// The item's id serves as the buff's id too. What is left out becomes 3 stacks, no change of
    /// speed and an empty list of bonuses. Beer thus gives 180 seconds with -5 percent speed and a
    /// harvest bonus of 20, in up to 3 stacks.
    /// </summary>
    private static ItemData Giving(this ItemData item, float seconds, int stacks = 3, float run = 0, ItemBuffBonus[]? bonuses = null)
    {
        item.useEffect = new ItemUseEffect_TimedBuff
        {
            buffId = item.itemId,
            durationSeconds = seconds,
            maxStackCount = stacks,
            moveSpeedPercent = run,
            bonuses = bonuses ?? [],
        };
        return item;
    }
}
