using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class CompanyTests : IDisposable
{
    private const string Name = "WA <b>Oil</b> 100000";

    private readonly Stage _stage = Stage.NewGame();

    private static CompanyManager Company => CompanyManager.Instance!;
    private static CompanyRegistrationPanelUI Form => CompanyRegistrationPanelUI.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static Node Player => PlayerInteraction.Local!.Node;

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void A_name_is_typed_without_walking_and_shown_as_typed_after_a_kill()
    {
        Wallet.SetMoney(Company.RegistrationCost + 7);
        OpenForm();
        var place = Player.Position;
        _stage.Hold([Key.W, Key.A], 0.5f);
        _stage.PressAll(Key.Backspace, Key.Backspace);
        _stage.Type($" {Name} ");
        Assert.True(Vector3.Distance(place, Player.Position) < 0.01f);
        Form.logoSlots[6].button.Click();
        _stage.Press(Key.Enter);
        _stage.Press(Key.Escape);
        Assert.True(Form.IsOpen);
        Company.AddAssetValue(500);
        _stage.RunUntil(static () => !Form.IsOpen);
        var number = Company.Data.registrationNumber;

        _stage.Kill();
        Assert.Equal(
            (Name, 6, number, 507L),
            (Company.Data.companyName, Company.Data.logoIndex, Company.Data.registrationNumber, Company.NetWorth)
        );
        var doors = GarageManager.Instance!.ActiveVehicle!.GetAllInChildren<VehicleBrandingDecal>();
        Assert.Equal(
            2,
            doors.Count(static door => door.spriteRenderer.IsEnabled && door.spriteRenderer.Sprite == Company.CurrentLogo!.vehicleDecal)
        );
        Label[] labels = [CompanyBrandingUpdater.Instance!.baseSignTextWorld!, doors[0].nameText];
        Assert.All(labels, static label => Assert.Equal((Name, false, false), (label.Text, label.UsesTags, label.GroupsDigits)));
    }

    [Fact]
    public void The_gems_of_a_new_game_register_it_by_gamepad_and_the_counter_then_renames_it()
    {
        var gems = Wallet.Gems;
        OpenForm(Key.GamepadWest);
        Form.payWithGemsButton.Click();
        _stage.Run(0.5);
        Assert.False(HardCurrencyConfirmUI.Instance!.descriptionText.UsesTags);
        _stage.Tap("Confirm");
        _stage.RunUntil(static () => !Form.IsOpen);
        Assert.Equal((true, gems - 50), (Company.IsRegistered, Wallet.Gems));

        OpenForm();
        _stage.Type(" II");
        _stage.Tap("Sign");
        Assert.Equal($"{CompanyData.DefaultName} II", Company.Data.companyName);
    }

    [Fact]
    public void A_gamepad_types_the_name_and_finds_its_way_back_to_the_form()
    {
        OpenForm(Key.GamepadWest);
        Assert.False(_stage.Sees("LetterKeys"));
        Interface.Selected = Form.companyNameInput;
        _stage.PressAll(Key.GamepadSouth, Key.GamepadWest, Key.GamepadNorth, Key.GamepadRight, Key.GamepadSouth);
        Assert.Equal($"{CompanyData.DefaultName[..^1]} B", Form.companyNameInput.Text);
        _stage.PressAll(Key.GamepadLeft, Key.GamepadLeft);
        Assert.False(Interface.Selected!.Node.IsBelow(Form.letterKeys.Node));
    }

    [Theory]
    [InlineData(InputDevice.KeyboardAndMouse)]
    [InlineData(InputDevice.Touch)]
    [InlineData(InputDevice.Gamepad)]
    public void The_first_way_out_only_ends_the_typing(InputDevice device)
    {
        OpenForm(device == InputDevice.Gamepad ? Key.GamepadWest : Key.E);
        if (device == InputDevice.Gamepad)
        {
            Interface.Selected = Form.companyNameInput;
            _stage.PressAll(Key.GamepadSouth, Key.GamepadNorth, Key.GamepadSouth);
        }
        else
            _stage.Type("Nord");
        var typed = Form.companyNameInput.Text;
        Leave();
        Assert.Equal((true, typed, null), (Form.IsOpen, Form.companyNameInput.Text, TextInput.Focused));
        Leave();
        Assert.False(Form.IsOpen);

        void Leave()
        {
            var beside = new Vector2(5, Screen.Height / 2);
            if (device == InputDevice.Gamepad)
                _stage.Press(Key.GamepadEast);
            else if (device == InputDevice.Touch)
                _stage.Touch(beside);
            else
                _stage.Click(beside);
            _stage.Run(0.5);
        }
    }

    [Fact]
    public void No_name_no_money_or_a_second_time_register_nothing()
    {
        Wallet.SetMoney(1_000_000);
        OpenForm();
        _stage.Type("  ");
        _stage.Press(Key.Enter);
        Assert.True(Form.messagePanel.IsShown);
        Wallet.SetMoney(5);
        _stage.Type("Oil");
        _stage.Press(Key.Enter);
        Assert.False(Company.IsRegistered);

        Assert.True(Company.RegisterCompanyPaid("First", 99));
        Wallet.SetMoney(1_000_000);
        var gems = Wallet.Gems;
        Assert.False(Company.RegisterCompany("Second", 0) || Company.RegisterCompanyWithGems("Second", 0));
        Assert.Equal(("First", 11, 1_000_000, gems), (Company.Data.companyName, Company.Data.logoIndex, Wallet.Money, Wallet.Gems));
    }

    private void OpenForm(Key key = Key.E)
    {
        Player.Position = Scenes.FindAll<CompanyRegistrationTrigger>().Single().Node.Position + new Vector3(0, 0.2f, 0);
        _stage.Run(0.5);
        _stage.Press(key);
        _stage.Run(0.6);
        Assert.True(Form.IsOpen);
    }
}
