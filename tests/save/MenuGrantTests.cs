namespace Quarnby.Tests;

public sealed class MenuGrantTests : IDisposable
{
    private static readonly SkinData Hat = new()
    {
        skinId = "hat",
        classId = "engineer",
        priceType = SkinPriceType.Gems,
        gemPrice = 30,
    };

    private static readonly Dictionary<string, Func<bool>> Grants = new()
    {
        ["skin for gems"] = () => Save.TryPurchaseSkin("hat", 30),
        ["skin for money"] = () => Save.TryPurchaseSkinWithMoney("hat", 900),
        ["choice of skin"] = () => Save.SetSkin("hat"),
        ["choice in the menu"] = () => Save.SetSkinFromMenu("hat"),
        ["emote"] = () => Save.GrantEmote("clap", saveNow: true),
        ["pet"] = () => Save.GrantPetFromMenu("dog"),
        ["flat"] = () => Save.GrantApartmentEntitlementFromMenu(),
        ["daily reward"] = () => Save.TryClaimDailyReward(5, 6, new() { streakDay = 2 }, 7),
        ["pack"] = () => Save.GrantPurchaseFromMenu(1, 2, 3, "hat", "bundle", 50, out _, "tx"),
    };

    private readonly SavedGame _game = new();

    public MenuGrantTests() => Resources.Add(SkinCatalog.ResourcesName, () => new SkinCatalog { skins = [Hat] });

    public static TheoryData<string> GrantNames => [.. Grants.Keys];

    private static SaveManager Save => SavedGame.Save;
    private static SaveData Stored => Save.PeekSlotData("main")!;

    public void Dispose() => _game.Dispose();

    [Theory]
    [MemberData(nameof(GrantNames))]
    public void A_grant_is_on_the_disk_or_has_changed_nothing(string name)
    {
        Assert.False(Grants[name]());
        Assert.False(Save.HasSlotSave("main"));

        Save.CreateNewSlot("worker", "");
        Save.CurrentData!.timestamp = 1;
        var before = RecordJson.Write(Save.CurrentData);
        var obstacle = Directory.CreateDirectory(_game.SlotFile + ".tmp");
        Assert.False(Grants[name]());
        Assert.Contains("failed", Assert.Single(_game.Log.Errors));
        Assert.Equal(before, RecordJson.Write(Save.CurrentData));

        obstacle.Delete();
        Assert.True(Grants[name]());
        Assert.Equal(RecordJson.Write(Save.CurrentData), RecordJson.Write(Stored));
        Save.CurrentData.timestamp = 1;
        Assert.NotEqual(before, RecordJson.Write(Save.CurrentData));
    }

    [Fact]
    public void In_the_menu_a_skin_is_paid_once_from_the_slot()
    {
        Assert.Equal((false, "skin_need_save"), (SkinManager.TryPurchase(Hat, out var failKey), failKey));
        Save.CreateNewSlot("worker", "");
        Assert.True(SkinManager.TryPurchase(Hat, out _));
        _game.Kill();
        Assert.True(SkinManager.IsOwnedByMeta(Hat, Save.GetSlotsMeta().slots[0]));
        Assert.True(SkinManager.TryPurchase(Hat, out _));
        Assert.False(Save.TryPurchaseSkin("coat", 21));
        Assert.Equal(20, Stored.gems);
    }

    [Theory]
    [InlineData("worker", 40)]
    [InlineData("hat", 0)]
    public void A_pack_makes_up_for_a_skin_that_is_owned(string skinId, int expected)
    {
        Save.CreateNewSlot("worker", "");
        Assert.True(Save.GrantPurchaseFromMenu(0, 100, 0, skinId, null, 40, out var compensation, null));
        Assert.Equal((expected, 150 + expected), (compensation, Stored.gems));
        Assert.Single(Stored.ownedSkins, skinId);
    }

    [Fact]
    public void Only_the_tracked_part_of_a_reward_is_earned_and_only_the_first_pet_becomes_active()
    {
        Save.CreateNewSlot("worker", "");
        Save.TryClaimDailyReward(5, 0, new(), untrackedMoney: 7);
        Save.GrantPetFromMenu("dog");
        Save.GrantPetFromMenu("husky");
        Assert.Equal((150_012, 5, "dog"), (Stored.money, Stored.lifetimeEarnedMoney, Stored.pet.activePetId));
    }
}
