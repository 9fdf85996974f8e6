using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PetTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PetManager Pets => PetManager.Instance!;
    private static PetFollower Dog => Pets.ActivePet!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;
    private static Node Player => LocalPlayerRig.PlayerTransform!;

    public void Dispose() => _stage.Dispose();

    private void Own(params string[] breeds)
    {
        foreach (var breed in breeds)
            SaveManager.Instance!.GrantPet(breed, saveNow: false);
        _stage.RunUntil(static () => Pets.HasActivePet, within: 2);
    }

    private static bool IsReady(string button) => Interface.FindVisible(button)!.Node.Get<Button>()!.IsReady;

    private void OpenKennel()
    {
        var counter = Scenes.Find<KennelTerminal>()!;
        Player.Position = counter.Node.ToWorld(new(0, 0.2f, 5));
        _stage.Run(0.3);
        var before = counter.Node.ToWorld(new(0, 0, 2.2f));
        _stage.WalkTo(before.X, before.Z);
        _stage.Run(0.3);
        _stage.PressAll(Key.GamepadWest);
    }

    [Fact]
    public void A_dog_bought_at_the_kennel_is_paid_once_and_is_there_after_a_kill()
    {
        var money = Wallet.Money;
        Assert.False(_stage.Sees("PetButton"));
        OpenKennel();
        Assert.Equal((false, true), (IsReady("Buy_dog_steppe"), IsReady("Buy_dog_yard")));
        _stage.Tap("Buy_dog_steppe");
        Assert.False(Pets.HasAnyOwnedPet());
        _stage.Tap("Buy_dog_yard");
        _stage.Kill();
        _stage.Run(0.2);
        Assert.Equal((money - 60_000, "dog_yard|" + Loc.Get("pet_default_name")), (Wallet.Money, PetManager.ActivePetNetValue));
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.GamepadSouth)]
    public void A_second_press_at_the_kennel_buys_no_second_dog(Key key)
    {
        Wallet.AddMoney(1_000_000);
        OpenKennel();
        _stage.SelectByGamepad(Interface.FindVisible("Buy_dog_husky")!.Node.Get<Button>()!);
        _stage.Press(key);
        _stage.Run(0.5);
        _stage.Press(key);
        _stage.Run(0.5);
        Assert.Equal("dog_husky", Assert.Single(SaveManager.Instance!.CurrentData!.pet.ownedPetIds));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void At_home_it_stays_inside_also_while_one_furnishes(int tier)
    {
        Own("dog_husky");
        _stage.MoveIn(tier);
        _stage.Run(3);
        AssertInside();
        _stage.Furnish();
        _stage.Run(4);
        AssertInside();

        void AssertInside()
        {
            var (dog, owner) = (Dog.Node.Position + new Vector3(0, 0.4f, 0), Player.Position + new Vector3(0, 0.4f, 0));
            var walls = Layers.Mask("Default", "Buildings");
            Assert.True(Physics.Raycast(dog, -Vector3.UnitY, 0.6f), "it stands on the floor");
            Assert.False(Physics.Raycast(owner, dog - owner, Vector3.Distance(dog, owner), walls), "no wall is between them");
        }
    }

    [Fact]
    public void It_follows_on_foot_sits_down_and_likes_to_be_petted()
    {
        Own("dog_husky");
        _stage.WalkTo(993, 380);
        _stage.Run(7);
        Assert.InRange(Dog.DistanceToTarget, 1, 3.5);
        Assert.InRange(Dog.Node.Position.Y - Player.Position.Y, -0.5, 0.5);
        Assert.Equal("DogSit", Dog.animator!.StateOf(0));
        var petting = Dog.Node.GetInChildren<PetInteractable>()!;
        Player.Position = new Vector3(Player.Position.X + 12, Player.Position.Y + 0.3f, Player.Position.Z + 12);
        _stage.Run(6);
        _stage.RunUntil(() => PlayerInteraction.Local!.CurrentBuilding == petting, within: 1);
        _stage.Press(Key.E);
        Assert.Equal((false, "PetDog"), (petting.IsAvailable, Player.GetInChildren<Animator>()!.StateOf(0)));
    }

    [Fact]
    public void It_keeps_its_head_above_the_water()
    {
        Own("dog_husky");
        Player.Position = Land.On(316, 742);
        _stage.Run(3);
        Assert.InRange(Player.Position.Y, -1.2f, -0.7f);
        _stage.WalkTo(314, 752);
        _stage.Run(3);
        Assert.InRange(Dog.DistanceToTarget, 0, 4);
        Assert.InRange(Dog.Node.Position.Y, -0.45f, 0);
    }

    [Fact]
    public void It_is_lost_behind_a_car_and_comes_running_when_the_car_stands()
    {
        Own("dog");
        _stage.GetIn(CitySetup.Pickup);
        _stage.RunUntil(static () => Dog.CurrentMode == PetFollower.Mode.ChaseVehicle, within: 1);
        List<PetFollower.Mode> modes = [];
        Tween.Start(Dog, "watch", 0, 1, 1000, _ => modes.Add(Dog.CurrentMode));
        _stage.DriveTo(775.6f, 489.8f);
        _stage.GetOut();
        _stage.RunUntil(static () => Dog is { CurrentMode: PetFollower.Mode.Follow, DistanceToTarget: < 4, IsHidden: false }, within: 10);
        Assert.Contains(PetFollower.Mode.Lost, modes);
        Assert.Contains(PetFollower.Mode.Rush, modes);
    }

    [Fact]
    public void It_digs_up_one_treasure_when_its_time_has_come()
    {
        Own("dog");
        _stage.Restart(away: TimeSpan.FromHours(1));
        GameBalanceConfig.Instance.petTreasureGemChance = 0;
        var money = Wallet.Money;
        _stage.RunUntil(static () => Pets.ActivePet?.animator!.StateOf(0) == "DogDig", within: 10);
        _stage.Run(7);
        var found = Wallet.Money - money;
        Assert.InRange(found, 1200, 3200);
        _stage.Kill();
        _stage.Run(15);
        Assert.Equal(money + found, Wallet.Money);
    }

    [Fact]
    public void A_trial_ends_also_while_the_game_is_closed_and_its_offer_leads_to_the_purchase()
    {
        Own("dog_yard");
        Pets.SetPetHidden(true);
        OpenKennel();
        _stage.Tap(ShopCardPetUI.TrialButtonObjectName);
        _stage.RunUntil(static () => Pets.IsActivePetOnTrial, within: 60);
        Assert.Equal("dog|" + Loc.Get("pet_dog_name"), PetManager.ActivePetNetValue);
        _stage.Restart(away: TimeSpan.FromMinutes(16));
        _stage.Run(2.5);
        Assert.Equal((true, true, false), (Pets.HasTrialOffer, Pets.IsPetHiddenByUser, Pets.HasActivePet));
        _stage.PressAll(Key.Y, Key.GamepadSouth);
        _stage.Tap("TakeProduct");
        _stage.RunUntil(static () => Pets.HasActivePet, within: 2);
        Assert.Equal(("dog", false, true), (Pets.ActivePetData!.petId, Pets.IsActivePetOnTrial, PetLedger.IsOwned("dog")));
    }

    [Fact]
    public void A_gamepad_can_spell_a_name()
    {
        Own("dog");
        PetPanelUI.Instance!.Open();
        _stage.Run(0.3);
        Interface.Selected = PetPanelUI.Instance.nameInput;
        _stage.PressAll(Key.GamepadSouth, Key.GamepadSouth, Key.GamepadSouth);
        _stage.Tap("SavePetName");
        Assert.Equal("Aa", Pets.PetDisplayName());
    }

    [Fact]
    public void The_panel_names_changes_and_hides_the_dog_for_good()
    {
        Own("dog_yard", "dog_shepherd");
        _stage.Run(0.2);
        _stage.Tap("PetButton");
        _stage.Run(0.3);
        _stage.Tap("PetName");
        _stage.Type(" Sir|Bark");
        _stage.Tap("SavePetName");
        _stage.Tap("PreviousPet");
        Assert.Equal("dog_shepherd|SirBark", PetManager.ActivePetNetValue);
        _stage.Tap("HidePet");
        _stage.Restart();
        _stage.Run(2);
        Assert.Equal(("", "dog_shepherd", true), (PetManager.ActivePetNetValue, Pets.EligiblePetData!.petId, _stage.Sees("PetButton")));
        Pets.RenamePet("fifteen letters🐕");
        Assert.Equal("fifteen letters", Pets.PetDisplayName());
    }
}
