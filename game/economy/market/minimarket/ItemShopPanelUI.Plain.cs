using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class ItemShopPanelUI
{
    private const float CardWidth = 1180,
        CardHeight = 760,
        ListWidth = 636,
        PaneWidth = 432;

    /// <summary>The scene's window, or else a plain one. None without a HUD to put it on.</summary>
    public static ItemShopPanelUI? Ensure() =>
        Instance
        ?? Plain.OnHud<ItemShopPanelUI>(
            "ItemShop",
            static ui => ui.BuildPlain(),
            "[ItemShop] There is no HUD canvas, so the shop can't open"
        );

    private void BuildPlain()
    {
        var root = CreateImage("Root", Node.Rect.Fill().Node, DimColor, raycast: true).Fill().Hidden().Node;
        var card = CreateImage("Card", root, PanelColor, raycast: true).At(Anchor.Centre).Size(CardWidth, CardHeight).Node;
        card.Add<PanelWidthFitter>();
        var header = Plain.Plate("Header", card, HeaderColor).Place(0, 0, CardWidth, 80).Node;
        balanceText = Plain.Text("Balance", header, 30, Gold, Anchor.Right).Place(700, 0, 380, 80);
        window = root.Add<WindowFrame>();
        window.title = Plain.Text("Title", header, 34, TextMain).Place(24, 0, 660, 80);
        window.closeButton = Plain.Button("Close", header, ButtonNeutral, 28, out _, "X").Place(1108, 12, 56, 56);
        window.modal = root.Add<Modal>(modal => modal.CloseButton = closeButton);
        window.group = root.Add<AlphaGroup>();
        window.card = card.Rect;
        root.Add<ClosesOnTap>(tap => tap.Window = window.modal);
        BuildPlainList(CreateImage("List", card, Color.Clear, raycast: true).Place(24, 104, ListWidth, 632).Node);
        BuildPlainDetails(Plain.Plate("Details", card, CardColor).Place(676, 104, PaneWidth + 48, 632).Node);
    }

    private void BuildPlainList(Node view)
    {
        view.Add<Mask>();
        var content = CreateRect("Content", view);
        TopStrip(content, 0);
        MakeVerticalList(content, 8, 0);
        content.FitsHeight = true;
        listScroll = view.Add<ScrollView>(scroll => scroll.Content = content);
        emptyText = Plain.Text("Empty", view, 24, TextSub, Anchor.Centre).Saying("item_shop_empty").Fill();

        var line = CreateImage("Row", content.Node, Color.White, raycast: true).Height(100).Node;
        var row = line.Add<ItemShopRowUI>();
        row.button = line.Add<Button>();
        row.iconImage = Plain.Icon(line).Place(12, 12, 76, 76);
        row.nameText = Plain.Text("Name", line, 26, TextMain).Place(100, 8, 350, 42);
        row.effectText = Plain.Text("Effect", line, 18, TextSub).Place(100, 50, 440, 42);
        row.priceText = Plain.Text("Price", line, 26, Gold, Anchor.Right).Place(450, 8, 170, 42);
        row.ownedText = Plain.Text("Owned", line, 20, TextSub, Anchor.Right).Place(540, 50, 80, 42);
        rows = new(row);
    }

    private void BuildPlainDetails(Node pane)
    {
        detailsRoot = pane;
        detailIcon = Plain.Icon(pane).Place(24, 24, 120, 120);
        detailNameText = Plain.Text("Name", pane, 30, TextMain).Place(160, 24, 296, 120);
        detailEffectText = Plain.Text("Effect", pane, 22, Speaking).Wrapping().Place(24, 152, PaneWidth, 64);
        detailDescriptionText = Plain.Text("Description", pane, 20, TextSub, Anchor.TopLeft).Wrapping().Place(24, 224, PaneWidth, 96);
        detailOwnedText = Plain.Text("Owned", pane, 20, TextMain).Place(24, 328, PaneWidth, 32);
        minusButton = Plain.Button("Less", pane, ButtonNeutral, 28, out _, "-").Place(24, 376, 64, 64);
        quantityText = Plain
            .Text("Quantity", Plain.Plate("Box", pane, BarTrack).Place(96, 376, 144, 64).Node, 28, TextMain, Anchor.Centre)
            .Fill();
        plusButton = Plain.Button("More", pane, ButtonNeutral, 28, out _, "+").Place(248, 376, 64, 64);
        maxButton = Plain.Button("Most", pane, ButtonNeutral, 22, out var maxLabel).Place(320, 376, 136, 64);
        maxLabel.Saying("item_shop_max");
        totalText = Plain.Text("Total", pane, 28, Gold).Place(24, 452, PaneWidth, 44);
        buyButton = Plain.Button("Buy", pane, ButtonAccent, 26, out buyLabel).Place(24, 504, PaneWidth, 72);
        var statusText = Plain.Text("Status", pane, 19, TextMain, Anchor.Centre).Place(24, 584, PaneWidth, 36).Hidden();
        status = statusText.Add<TimedMessage>(message => message.text = statusText);
    }
}
