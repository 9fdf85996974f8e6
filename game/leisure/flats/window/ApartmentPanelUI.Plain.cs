using static Quarnby.PartyUiBuild;

namespace Quarnby;

// The plain form, for a scene without the layout.
public sealed partial class ApartmentPanelUI
{
    private const float PageWidth = 1168,
        PageHeight = 660;

    private static ApartmentPanelUI? Spawn() =>
        Plain.OnHud<ApartmentPanelUI>(
            "ApartmentPanel",
            static ui => ui.BuildPlain(),
            "[ApartmentPanel] Не нашёл HUD-канвас — панель не открыть."
        );

    private void BuildPlain()
    {
        var card = Plain.Window(this, PageWidth + 32, PageHeight + 216);
        subtitleText = Plain.Text("Subtitle", card, 24, TextSub).Place(30, 76, 800, 32);
        tabs = CreateRect("Tabs", card).Place(16, 116, PageWidth, 72).Add<TabBar>();
        BuildPlainResidents(AddPlainPage(card, "Residents", "apt_tab_residents"));
        BuildPlainBuy(AddPlainPage(card, "Buy", "apt_tab_buy"));
        BuildPlainMine(AddPlainPage(card, "Mine", "apt_tab_mine"));
    }

    private Node AddPlainPage(Node card, string name, string key)
    {
        tabs.tabs.Add(PlainButton($"Tab{name}", tabs.Node, key).Place(tabs.tabs.Count * 392, 0, 384, 72));
        tabs.pages.Add(CreateRect($"Page{name}", card).Place(16, 200, PageWidth, PageHeight).Node);
        return tabs.pages[^1];
    }

    private void BuildPlainResidents(Node page)
    {
        var field = CreateImage("CodeInput", page, CardColor, raycast: true).Place(8, 4, 320, 56).Node;
        codeInput = field.Add<TextInput>();
        codeInput.Placeholder = Plain.Text("Placeholder", field, 26, TextSub).Saying("apt_code_placeholder").Place(14, 6, 292, 44);
        codeInput.Label = Plain.Text("Text", field, 28, TextMain).Place(14, 6, 292, 44);
        codeEnterButton = PlainButton("EnterByCode", page, "apt_code_enter").Place(PageWidth - 308, 4, 300, 56);

        var view = CreateImage("Scroll", page, Color.Clear, raycast: true).Place(0, 70, PageWidth, PageHeight - 70).Node;
        view.Add<Mask>();
        var content = CreateRect("Content", view);
        TopStrip(content, 0);
        var scroll = view.Add<ScrollView>(list => list.Content = content);
        residentsList = view.Add<VirtualListUI>();
        residentsList.BindRefs(scroll, content, PlainRow(content.Node), RowHeight, RowSpacing, RowPadding);
        residentsEmptyText = Plain.Text("Empty", page, 28, TextSub, Anchor.Centre).Wrapping().Fill();
    }

    private static Rectangle PlainRow(Node list)
    {
        var ground = Plain.Plate("RowTemplate", list, CardColor).Hidden();
        var row = ground.Add<ApartmentResidentRowUI>();
        row.background = ground;
        row.numberText = Plain.Text("Number", row.Node, 26, TextMain).Wrapping().Place(16, 8, 130, 80);
        row.nickText = Plain.Text("Nick", row.Node, 28, TextMain).Place(160, 8, 520, 42);
        row.companyText = Plain.Text("Company", row.Node, 22, TextSub).Place(160, 50, 520, 36);
        row.logoImage = Plain.Icon(row.Node).Place(696, 18, 60, 60);
        row.seenText = Plain.Text("Seen", row.Node, 20, TextSub, Anchor.Right).Place(766, 28, 220, 40);
        row.letterButton = PlainButton("Letter", row.Node, "apt_row_letter").Place(1002, 16, 150, 64);
        return row.Node.Rect;
    }

    private void BuildPlainBuy(Node page)
    {
        var floors = Plain.List(CreateImage("FloorsScroll", page, Color.Clear, raycast: true).Place(0, 0, 220, PageHeight).Node, 6);
        floorButtons = new(PlainCell("FloorTemplate", floors, 220).Height(100));
        var grid = CreateRect("Cells", page).Place(236, 0, 930, 232).Add<Grid>();
        (grid.Columns, grid.CellSize, grid.Spacing) = (5, new(176, 100), new(10));
        cells = new(PlainCell("CellTemplate", grid.Node, 176));
        buyInfoText = Plain.Text("Info", page, 26, TextMain).Place(244, 244, 900, 44);
        buyHintText = Plain.Text("Hint", page, 22, TextSub, Anchor.Centre).Place(236, PageHeight - 136, 930, 40);
        buyButton = Plain.Button("BuyButton", page, ButtonAccent, 28, out buyButtonLabel).Place(400, PageHeight - 88, 600, 80);
    }

    private static ApartmentUnitCellUI PlainCell(string name, Node parent, float width)
    {
        var button = Plain.Button(name, parent, ButtonNeutral, 30, out var number);
        var sub = Plain.Text("Sub", button.Node, 19, TextSub, Anchor.Centre).Place(4, 55, width - 8, 40);
        return button.Add<ApartmentUnitCellUI>(cell => cell.Bind(number.Place(4, 6, width - 8, 50), sub, button));
    }

    private void BuildPlainMine(Node page)
    {
        mineAddressText = Plain.Text("Address", page, 36, TextMain).Place(8, 0, 1100, 64);
        mineDetailsText = Plain.Text("Details", page, 24, TextSub).Wrapping().Place(8, 68, 1100, 72);
        var owned = mineButtonsRoot = CreateRect("Buttons", page).Fill().Node;
        doorCodeText = Plain.Text("DoorCode", owned, 24, TextMain).Wrapping().Place(8, 150, 900, 60);
        newCodeButton = PlainButton("NewCode", owned, "apt_code_new").Place(PageWidth - 228, 154, 220, 52);
        enterButton = Plain.Button("Enter", owned, ButtonNeutral, 26, out enterLabel).Place(128, 270, 450, 84);
        mailButton = Plain.Button("Mail", owned, ButtonNeutral, 26, out mailLabel).Place(590, 270, 450, 84);
        inviteButton = Plain.Button("Invite", owned, ButtonNeutral, 26, out inviteLabel).Place(128, 366, 450, 84);
        sellButton = Plain.Button("Sell", owned, ButtonDanger, 26, out sellLabel).Place(590, 366, 450, 84);
        Plain.Text("Hint", owned, 22, TextSub, Anchor.Centre).Wrapping().Saying("apt_mine_hint").Place(0, PageHeight - 60, PageWidth, 60);
    }

    private static Button PlainButton(string name, Node parent, string key)
    {
        var button = Plain.Button(name, parent, ButtonNeutral, 24, out var label);
        label.Saying(key);
        return button;
    }
}
