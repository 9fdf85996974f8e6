using Quarnby.Content;
using Quarnby.Staging;
using static Quarnby.Content.Elements;

namespace Quarnby.Tests;

public sealed class WindowKitTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_forgotten_wire_is_named_when_the_panel_is_created()
    {
        _stage.ExpectError("leaves out: message, window");
        Put(Area().With(static (Desk _) => { }));
        Assert.Contains(_stage.Lines, static line => line.Contains("leaves out: message, window"));
    }

    [Fact]
    public void A_window_listens_once_while_open_and_survives_being_opened_as_it_fades_out()
    {
        var desk = OpenDesk(Area());
        desk.Open();
        PlayerWallet.Instance!.AddMoney(1);
        desk.message.Show("Done", 1);
        _stage.Run(0.5);
        Assert.True(_stage.Sees("Done"));

        _stage.Press(Key.Escape);
        PlayerWallet.Instance.AddMoney(1);
        Assert.Equal((1, true), (desk.Heard, desk.window.IsClosing));
        desk.Open();
        _stage.Run(1);
        Assert.True(desk.IsOpen && desk.closeButton.IsUsable && Input.IsHeldBack);
        Assert.False(_stage.Sees("Done"));

        desk.window.ClosedBy(Key.J);
        _stage.Press(Key.J);
        _stage.Run(0.5);
        Assert.False(desk.IsOpen || Input.IsHeldBack);
    }

    [Fact]
    public void Keys_work_tabs_amounts_and_buttons_of_the_topmost_window_only()
    {
        var (first, second, third) = (Area(), Area(), Area());
        var tabs = Tabs(
            Row(8, Tab("box", "common_cancel"), Tab("box", "common_cancel"), Tab("box", "common_cancel")),
            first,
            second,
            third
        );
        var (less, more) = (IconButton("minus"), IconButton("plus").With(static (ButtonKey key) => key.Key = Key.P));
        var amount = 0;
        less.Clicked.Join(() => amount--);
        more.Clicked.Join(() => amount++);
        OpenDesk(Column(8, tabs, Row(8, less, more).WithAmountKeys(less, more), first, second, third));

        _stage.Press(Key.Digit3);
        Assert.Equal((false, true, Theme.Accent), (first.Node.IsActive, third.Node.IsActive, tabs.tabs[2].Get<Image>()!.LowerColor));
        _stage.Press(Key.GamepadRightShoulder);
        _stage.Press(Key.P);
        _stage.Press(Key.Equal);
        Assert.Equal((0, 2), (tabs.Selected, amount));

        Interface.Selected = more;
        var picked = "";
        ChoiceListUI.Instance!.Open("Goods", [new("Oil", () => picked = "Oil"), new("Diesel", () => picked = "Diesel")]);
        foreach (var key in (Key[])[Key.Enter, Key.P, Key.Minus, Key.Digit2])
            _stage.Press(key);
        Assert.Equal((0, 2, "Diesel", false), (tabs.Selected, amount, picked, ChoiceListUI.Instance.IsOpen));
    }

    [Fact]
    public void The_newest_card_is_answered_first_and_a_window_lets_go_of_a_held_key()
    {
        var said = new List<string>();
        foreach (var name in (string[])["old", "new"])
        {
            var (yes, no) = (IconButton("check"), IconButton("cross"));
            var card = Put(Row(8, yes, no).WithCardKeys(yes, no));
            yes.Clicked.Join(() => said.Add($"{name} yes"));
            no.Clicked.Join(() => said.Add($"{name} no"));
            no.Clicked.Join(() => card.Node.IsActive = false);
        }
        _stage.Run(0.5);
        _stage.Press(Key.N);
        // Still meant for the one that has gone.
        _stage.Press(Key.Y);
        _stage.Run(0.5);
        _stage.Press(Key.Y);
        var held = Put(Area()).Add<HeldKey>(static key => key.Key = Key.U);
        held.Pressed.Join(() => said.Add("down"));
        held.Released.Join(() => said.Add("up"));
        Input.FeedKey(Key.U, true);
        _stage.Run(0.1);
        OpenDesk(Area());
        _stage.Press(Key.Y);
        Assert.Equal(["new no", "old yes", "down", "up"], said);
    }

    [Fact]
    public void A_card_over_the_phone_is_answered_by_its_key_and_not_searched_for()
    {
        var (yes, no, said) = (IconButton("check"), IconButton("cross"), 0);
        yes.Clicked.Join(() => said++);
        var card = Put(Row(8, yes, no).WithCardKeys(yes, no).WithGrip(no, yes));
        PhonePanelUI.Instance!.Open();
        _stage.Run(0.6);
        _stage.Hold(Key.Y, 0.5f);
        var search = Modal.Topmost!.SearchField!;
        Assert.Equal((1, ""), (said, search.Text));
        card.Node.IsActive = false;
        _stage.Press(Key.Y);
        Assert.Equal((1, "y"), (said, search.Text));
    }

    [Fact]
    public void After_a_click_the_keys_go_on_at_the_main_button_or_in_the_list_where_it_was()
    {
        var (first, second, other, main) = (Tall(), Tall(), IconButton("plus"), IconButton("check"));
        var list = Scrolling(Column(0, first, second)).Size(400, 300);
        var desk = OpenDesk(Column(8, list, Row(8, other), Row(8, main)));
        desk.StartAt(main);
        _stage.Click(other.Node.Rect.ScreenArea.Centre);
        _stage.Run(0.3);
        Assert.Same(main, Interface.Selected);

        desk.StartAt(first);
        _stage.Wheel(-20, over: "Tall");
        _stage.Click(other.Node.Rect.ScreenArea.Centre);
        _stage.Run(0.3);
        Assert.Null(Interface.Selected);
        _stage.Click(list.Node.Rect.ScreenArea.Centre);
        _stage.Run(0.3);
        Assert.Same(second, Interface.Selected);

        static Button Tall() => IconButton("box").Named("Tall").Size(300, 400);
    }

    [Fact]
    public void A_field_of_several_lines_breaks_at_Enter_and_sends_at_Ctrl_Enter()
    {
        var field = TextInput("common_cancel", lines: 2);
        string? sent = null;
        field.Submitted.Join(text => sent = text);
        OpenDesk(Column(0, field));
        field.Text = "ab";
        Interface.Selected = field;
        foreach (var key in (Key[])[Key.Enter, Key.Enter, Key.Enter])
            _stage.Press(key);
        Assert.True(field.Label!.Rect.Position.Y > 0, "The third line slides into sight.");
        foreach (var key in (Key[])[Key.Up, Key.Up, Key.Delete])
            _stage.Press(key);
        _stage.Hold([Key.LeftControl, Key.Enter], 0.06f);
        Assert.Equal("b\n\n", sent);
    }

    [Fact]
    public void The_gamepad_reaches_every_model_of_the_dealer_and_its_price()
    {
        var panel = Scenes.Find<CarDealershipPanelUI>()!;
        panel.Open("", Scenes.Find<CarDealershipTerminal>()!.vehicles, null, panel.Close);
        _stage.Run(0.5);
        var chosen = new HashSet<VehicleData?>();
        for (var column = 0; column < 3; column++)
        {
            Interface.Selected = panel.slots[column].selectButton;
            while (Interface.Selected!.Get<CarDealershipSlotUI>() is { } slot && chosen.Add(slot.Vehicle))
            {
                _stage.Press(Key.GamepadSouth);
                Assert.Same(slot.Vehicle, panel.SelectedVehicle);
                Assert.Null(Interface.WhyNotTappable(slot.Node.Rect));
                _stage.Press(Key.GamepadDown);
            }
        }
        Assert.Equal(panel.slots.Count(static slot => slot.Vehicle is not null), chosen.Count);

        Interface.Selected = panel.slots[0].selectButton;
        _stage.Press(Key.GamepadSouth);
        _stage.Press(Key.GamepadSouth);
        Assert.Same(panel.buyButton, Interface.Selected);
    }

    private static T Put<T>(T element)
        where T : Component
    {
        element.Node.SetParent(ChoiceListUI.Instance!.Node.Parent, keepPlace: false);
        return element;
    }

    private Desk OpenDesk(Component body)
    {
        var desk = new Node("Desk").Add<Desk>(static d => d.message = ToastMessage());
        Put(desk.Around(Window("box", "common_cancel", body).Holding(desk.message)));
        desk.Open();
        _stage.Run(0.4);
        return desk;
    }

    private sealed class Desk : WindowPanel
    {
        public TimedMessage message = null!;

        public int Heard { get; private set; }

        protected override WindowFade Fade => new(0.2f, 0.3f);

        protected override void ListenWhileOpen(Subscriptions events) => events.Listen(PlayerWallet.Instance?.OnMoneyChanged, Hear);

        public void Open() => ShowWindow();

        public void StartAt(Control control) => StartKeysAt(control);

        private void Hear(int money) => Heard++;
    }
}
