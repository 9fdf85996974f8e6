using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class BagPanelTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static PlayerInventory Bag => PlayerInventory.Instance!;
    private static PlayerInventoryPanelUI Panel => PlayerInventoryPanelUI.Instance!;
    private static PlayerConsumeAnimator Consume => PlayerConsumeAnimator.Local!;
    private static ItemData Can => ItemCatalog.Get("energy_drink");

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(Key.Enter, Key.R)]
    [InlineData(Key.GamepadSouth, Key.GamepadRightShoulder)]
    public void The_can_stays_at_the_mouth_while_the_key_is_held_and_then_gives_its_bonus(Key confirm, Key hold)
    {
        Bag.AddItem(Can, 2);
        if (confirm == Key.GamepadSouth)
            _stage.OpenApp("Strip inv_title", byGamepad: true);
        else
            OpenBag();
        _stage.Press(confirm);
        _stage.Run(0.5);
        _stage.Press(confirm);
        Assert.Equal((false, 1, 2), (Panel.IsOpen, Consume.NetState, Bag.GetCount(Can)));
        Assert.False(Bag.TryUseFromSlot(0));

        Input.FeedKey(hold, down: true);
        _stage.Run(1);
        Assert.Equal((true, 17), (Consume.IsHoldFrozen, Consume.NetState));
        Consume.animator!.Update(0);
        var top = Consume.PropHolder!.ToWorld(new(0, Can.worldPrefab!.Get<BoxCollider>()!.Size.Y, 0));
        Assert.InRange(Vector3.Distance(top, Consume.animator.Bone("Jaw")!.Position), 0, 0.02f);

        _stage.Run(0.8);
        Input.FeedKey(hold, down: false);
        Assert.Equal((false, 1), (Consume.IsPlaying, Bag.GetCount(Can)));
        Assert.Equal(1.3f, ItemBuffManager.MoveSpeedMult, 0.001f);
    }

    [Theory]
    [InlineData("water", 5)]
    [InlineData("cigar", 8.7)]
    public void A_use_lasts_as_long_as_its_clips_and_the_prop_lingers(string id, float seconds)
    {
        Bag.AddItem(ItemCatalog.Get(id), 1);
        OpenBag();
        _stage.Tap(ItemCatalog.Get(id).DisplayName);
        _stage.Tap("Use");
        _stage.RunUntil(static () => !Consume.IsPlaying);

        Assert.Equal(seconds, Consume.LastDuration, 0.2f);
        Assert.Equal((true, 1), (ItemBuffManager.Instance!.IsActive(id), Consume.PropHolder!.ChildCount));
        _stage.Run(0.7);
        Assert.Equal(0, Consume.PropHolder.ChildCount);
    }

    [Fact]
    public void No_toast_covers_the_ring()
    {
        Bag.AddItem(Can, 1);
        Bag.TryUseFromSlot(0);
        HudHintToastUI.Instance!.Show(PlayerInventory.FullText);
        _stage.Run(1);
        var (ring, toast) = (Scenes.Find<ConsumeProgressUI>()!.Node, HudHintToastUI.Instance.panelRoot!);
        Assert.True(ring.Rect.ScreenArea.Max.Y < toast.Rect.ScreenArea.Min.Y);
    }

    [Fact]
    public void A_drink_that_is_broken_off_or_thrown_away_gives_nothing()
    {
        Bag.AddItem(Can, 1);
        Bag.TryUseFromSlot(0);
        _stage.Run(0.5);
        Bag.AddItem(ItemCatalog.Get("seeds"), 1);
        Bag.TryHoldFromSlot(1);
        _stage.Run(0.1);
        Assert.Equal((false, 1), (Consume.IsPlaying, Bag.GetCount(Can)));

        Bag.TryStowHeldItem();
        Assert.True(Bag.TryUseFromSlot(0));
        Bag.TryDropFromSlot(0, 1);
        _stage.Run(6);
        Assert.Equal(0, ItemBuffManager.Instance!.ActiveCount);
    }

    [Fact]
    public void In_a_vehicle_nothing_leaves_the_bag()
    {
        Bag.AddItem(Can, 2);
        _stage.GetIn(GarageManager.Instance!.GetAllVehicles()[0]);
        OpenBag();
        _stage.Tap(Can.DisplayName);
        foreach (var button in (string[])["Use", "Hold", "DropAll"])
            _stage.Tap(button);
        _stage.Run(0.3);

        Assert.Equal(2, Bag.GetCount(Can));
        Assert.True(_stage.Sees(Loc.Get("consume_deny_car")));
    }

    [Fact]
    public void A_slot_is_paid_once_and_survives_a_kill()
    {
        var gems = PlayerWallet.Instance!.Gems;
        OpenBag();
        _stage.Tap(Loc.Get("inv_slot_buy_label", 15));
        _stage.PayGems();
        _stage.Run(0.4);
        Assert.True(_stage.Sees(Loc.Get("inv_slot_buy_label", 20)));

        _stage.Kill();
        Assert.Equal((7, gems - 15), (Bag.SlotCount, PlayerWallet.Instance!.Gems));
    }

    [Fact]
    public void Grease_repairs_a_broken_tool_and_a_double_click_takes_it_once()
    {
        var tools = ToolManager.Instance!;
        tools.AddTool(ToolCatalog.Basic(HarvestToolKind.Axe)!.id, "test");
        var pickaxe = tools.AddTool(ToolCatalog.Basic(HarvestToolKind.Pickaxe)!.id, "test")!;
        pickaxe.durability = 0;
        Panel.OpenTools();
        _stage.Run(0.4);
        var money = PlayerWallet.Instance!.Money;

        ResourceWarehouse.Instance!.AddResource(ResourceType.Grease, 1);
        _stage.Tap(Loc.Get("inv_tool_btn_repair_grease", 1));
        Panel.useButton.Click();

        Assert.Equal(Math.Min(tools.GreaseAmount, pickaxe.MaxDurability), pickaxe.durability);
        Assert.Equal((0, money), (ResourceWarehouse.Instance.GetAmount(ResourceType.Grease), PlayerWallet.Instance.Money));

        _stage.Tap("Hold");
        Assert.Equal((false, true), (Panel.IsOpen, ResearchLabPanelUI.Instance!.IsOpen));
    }

    [Theory]
    [InlineData(new[] { 0.2f, 0.9f }, 0.7f, 0.9f)]
    [InlineData(new[] { 0.05f, 0.8f }, 0.95f, 0.05f)]
    [InlineData(new[] { 0.75f, 0.25f }, 0.5f, 0.75f)]
    public void The_hand_goes_to_the_nearest_mouth_point_of_the_loop(float[] points, float from, float expected) =>
        Assert.Equal(expected, ConsumeHoldMotion.NearestPoint(points, from, circular: true));

    private void OpenBag()
    {
        _stage.Press(Key.I);
        _stage.Run(0.4);
    }
}
