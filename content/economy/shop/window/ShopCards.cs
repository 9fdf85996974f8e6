/*
 * Builds the shop's cards, with a method for each kind. Each starts with New, which names the node
 * after the product, then fills the card component's fields with labels, tags and root nodes.
 * Stage and PriceButton set further fields on the same card while they build its picture and its
 * button. Showing then stacks picture, lines and button on paper; Bundle arranges its parts
 * itself, since its goods stand beside the picture. The component is left to fill the empty labels
 * and to show the hidden tags.
 */
using static Quarnby.Content.Elements;
using static Quarnby.Content.PaperParts;
using static Quarnby.Content.ShopCardParts;

namespace Quarnby.Content;

/// <summary>A card for each kind of thing that the shop has. They take the size of their grid's cell.</summary>
internal static class ShopCards
{
    /// <summary>
    /// Shared by Pack and Orders, which stand in one grid on the money page: equal heights keep
    /// their pictures and buttons in line.
    /// </summary>
    private const float PackLinesHeight = 84;

    private static readonly Color Violet = Color.Hex("#7A4FC2");

    public static ShopCardPackUI Pack(IShopPackData pack)
    {
        var card = New<ShopCardPackUI>(pack.IapProductId);
        card.packAsset = pack;
        var badge = Tag(Theme.Attention, out card.badgeText).At(Anchor.TopLeft, 8, 8);
        var percent = Tag(Theme.InkGood, out card.bonusPercentText).At(Anchor.TopRight, 8, 8);
        var first = Tag(Violet, out card.firstBonusText);
        // The tag's painted ground, which Tag puts on the same node as its row.
        card.badgeImage = badge.Get<Image>()!;
        card.bonusPercentRoot = percent.Node;
        card.firstBonusRoot = first.Node;
        (card.nameText, card.bonusText) = (Title(20), Text("", 16, Theme.InkGood, FontWeight.SemiBold));
        // One method serves gem and money packs alike, and the currency kind only picks the sign:
        // Soft shows money, any other kind the ingot.
        var sum = Sum(pack.CurrencyKind == CurrencyType.Soft ? "money" : "ingot", out card.amountText, 26);
        // The space pushes the tag for the first purchase to the far end of the amount's row.
        var lines = Column(0, card.nameText, sum.Holding(Space(), first), card.bonusText).Height(PackLinesHeight);
        var frame = RecommendedFrame();
        card.recommendRoot = frame.Node;
        // The frame is held after Showing, so it lies over the finished card and takes no room
        // among its lines.
        return card.Showing(card.Stage(8).Holding(badge, percent), lines, card.PriceButton(ButtonStyle.Go)).Holding(frame);
    }

    public static ShopCardOrdersUI Orders(ShopCardOrdersUI.OrderPackSize size)
    {
        // The size's name becomes part of the key, so Small gives the nodes Card_orders_Small and
        // Buy_orders_Small.
        var card = New<ShopCardOrdersUI>($"orders_{size}");
        (card.packSize, card.pictureOf, card.nameText) = (size, PackPictures.Of, Title(20));
        var discount = Tag(Theme.InkGood, out card.discountText).At(Anchor.TopRight, 8, 8);
        card.discountRoot = discount.Node;
        var lines = Column(0, card.nameText, Sum("order", out card.amountText, 26)).Height(PackLinesHeight);
        var button = card.PriceButton(ButtonStyle.Gold, Coin("ingot"));
        return card.Showing(card.Stage(8).Holding(discount), lines, button);
    }

    public static ShopCardFreeGiftUI Gift()
    {
        var card = New<ShopCardFreeGiftUI>(ShopCardFreeGiftUI.Key);
        card.pictureOf = PackPictures.Of;
        // The rays start hidden. They go behind the art, whose wide inset of 56 leaves them room
        // to show around it.
        card.readyGlow = Rays(400, Color.White).Hidden();
        var lines = FreeLines("shop_card_gift", out card.amountText, out card.statusText);
        return card.Showing(card.Stage(56, behind: card.readyGlow), lines, card.PriceButton(ButtonStyle.Go));
    }

    public static ShopCardAdGemsUI Video()
    {
        var card = New<ShopCardAdGemsUI>(ShopCardAdGemsUI.Key);
        card.pictureOf = PackPictures.Of;
        // The video button stands in for the price button: below, its Button becomes buyButton and
        // its label priceText, so that code for any shop card finds both. PriceButton is not
        // called, and so purchasedOverlay is not set here.
        card.adButton = VideoLayout.VideoButton(ShopCardAdGemsUI.Point, "shop_card_watch", ButtonHeight);
        (card.adButton.button, card.adButton.showRemaining) = (card.adButton.Get<Button>(), false);
        (card.buyButton, card.priceText) = (card.adButton.button!, card.adButton.label!);
        var lines = FreeLines("shop_card_video", out card.amountText, out card.statusText);
        return card.Showing(card.Stage(56), lines, Column(0, Area(card.adButton.Fill()).Height(ButtonHeight)));
    }

    public static ShopCardVehicleUI Vehicle(VehicleData vehicle)
    {
        var card = New<ShopCardVehicleUI>(vehicle.vehicleId);
        (card.vehicle, card.nameText) = (vehicle, Title(30));
        (card.capacityText, card.speedText) = (Note(20), Note(20));
        var (capacity, trailer) = (Fact("barrel", card.capacityText), Fact("trailer", Words("shop_card_trailer", 20, Theme.Ink2)));
        var owned = Tag(Theme.InkGood, out card.ownedText).At(Anchor.TopLeft, 12, 12);
        // Needed twice: as the sign before the price, and as the node by which the card can hide
        // that sign.
        var ingot = Coin("ingot");
        (card.capacityRow, card.trailerRow) = (capacity.Node, trailer.Node);
        (card.ownedRoot, card.gemsPriceIcon) = (owned.Node, ingot.Node);
        // Capacity and trailer both get a place here, and the card holds the node of each, so it
        // can switch off the one that doesn't apply.
        var lines = Column(4, card.nameText, Row(24, capacity, trailer, Fact("speed", card.speedText))).Height(84);
        return card.Showing(
            card.Stage(24).Holding(owned),
            lines,
            card.PriceButton(vehicle.IsPremium ? ButtonStyle.Gold : ButtonStyle.Go, ingot)
        );
    }

    public static ShopCardSkinUI Skin(SkinData skin)
    {
        var card = New<ShopCardSkinUI>(skin.skinId);
        (card.skin, card.nameText, card.descriptionText) = (skin, Title(30), Note(20).Wrapping(2));
        card.ownedHintText = Text("", 20, Theme.InkGood, FontWeight.Bold).Hidden();
        var lines = Column(2, Row(16, card.nameText.Grow(), card.ownedHintText), card.descriptionText).Height(104);
        return card.Showing(card.Stage(24), lines, card.PriceButton(ButtonStyle.Go));
    }

    /// <summary>Also for the kennel. It wants a cell of at least 315 × 600.</summary>
    public static ShopCardPetUI Pet(PetData pet)
    {
        var card = New<ShopCardPetUI>(pet.petId);
        (card.pet, card.nameText, card.descriptionText) = (pet, Title(24), Note().Wrapping(5));
        card.trialButton = VideoLayout.VideoButton(RewardedPointId.PetTrial, ShopCardPetUI.TrialLabelLocKey, ButtonHeight);
        // The space pushes the trial button to the foot of the block of 210, so it stays put
        // whether the description takes one line or five.
        var lines = Column(4, card.nameText, card.descriptionText, Space(), card.trialButton.Named(ShopCardPetUI.TrialButtonObjectName));
        return card.Showing(card.Stage(12), lines.Height(210), card.PriceButton(ButtonStyle.Go));
    }

    /// <summary>The goods stand beside the picture, so that all bundles fit below the card of VIP.</summary>
    public static ShopCardBundleUI Bundle(BundlePackData bundle)
    {
        var card = New<ShopCardBundleUI>(bundle.iapProductId);
        (card.bundle, card.nameText) = (bundle, Title(24));
        var once = Tag(Violet, Words("shop_card_once", 16, weight: FontWeight.Bold));
        var value = Tag(Theme.InkGood, out card.valueText).At(Anchor.TopLeft, 8, 8);
        var timer = Tag(Theme.Attention, out card.timerText, "timer").At(Anchor.Bottom, 0, 8);
        (card.oneTimeRoot, card.valueRoot, card.timerRoot) = (once.Node, value.Node, timer.Node);
        // The picture leaves 190 free on the right, where the goods take 180, so 10 remain between
        // them. The art's inset of 36 is a tag's offset of 8 plus its height of 28, which keeps it
        // clear of the value above and the timer below.
        var middle = Area(card.Stage(new(4, 36)).Holding(value, timer).Fill(new(0, 0, 190, 0)), Goods(card).Width(180).At(Anchor.Right));
        var parts = Column(8, Row(8, card.nameText.Grow(), once).Height(32), middle.Height(0).Grow(), card.PriceButton(ButtonStyle.Go));
        return card.Holding(parts.Fill(Inset)).OnPaper();
    }

    /// <summary>
    /// Line appends its two rows to the column as well as returning them, so the order of the calls
    /// is the order on the card, and the skin comes last.
    /// </summary>
    private static Column Goods(ShopCardBundleUI card)
    {
        var goods = Column(4);
        card.money = Line("money", "Money");
        card.gems = Line("ingot", "Gems");
        card.orders = Line("order", "Orders");
        // 28 for the coin + 8 gap + 144 = 180, the width that Bundle gives this column.
        card.skinNameText = Text("", 16, Violet, FontWeight.Bold).Wrapping(5).Width(144);
        card.skinRow = Row(8, Coin("skin", 28), card.skinNameText).Node;
        return goods.Holding(card.skinRow.Rect);

        ShopCardBundleUI.CurrencyLine Line(string icon, string name)
        {
            var row = Sum(icon, out var amount, 24).Named(name + "Row");
            var bonus = Text("", 18, Theme.InkGood, FontWeight.Bold);
            // The 36 on the left is the coin of 28 (24 + 4) and the gap of 8 in the row above, so
            // the bonus starts right under the amount.
            goods.Holding(row, Row(0, bonus.Grow()).Padded(new(36, 0, 0, 0)).Height(22).Named(name + "BonusRow"));
            return new()
            {
                row = row.Node,
                text = amount,
                bonusText = bonus,
            };
        }
    }

    /// <summary>
    /// For the two cards that cost no money. Each takes its amount and status labels from here, so
    /// both look alike side by side on the free page.
    /// </summary>
    private static Column FreeLines(string nameKey, out Label amount, out Label status) =>
        Column(2, Row(16, Words(nameKey, 30, Theme.Ink, FontWeight.Bold).Grow(), Sum("ingot", out amount, 36)), Note(20).Out(out status))
            .Height(84);

    /// <summary>
    /// The prefix matters: PriceButton cuts it off the node's name to name the buy button, so the
    /// key starter_pack gives Card_starter_pack and Buy_starter_pack.
    /// </summary>
    private static T New<T>(string key)
        where T : ShopCardBase, new() => new Node(CardPrefix + key).Rect.Add<T>();
}
