using Quarnby.Staging;
using static Quarnby.HarvestToolKind;
using static Quarnby.ToolManager;

namespace Quarnby.Tests;

public sealed class ToolTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static ToolManager Tools => ToolManager.Instance!;
    private static ResourceWarehouse Warehouse => ResourceWarehouse.Instance!;
    private static PlayerWallet Wallet => PlayerWallet.Instance!;

    public void Dispose() => _stage.Dispose();

    private static ToolInstance Own(string id, int durability)
    {
        Tools.DebugSetTool(id);
        var tool = Tools.GetTool(ToolCatalog.Get(id)!.kind)!;
        tool.durability = durability;
        return tool;
    }

    [Fact]
    public void A_tool_breaks_once_and_then_works_at_half_speed()
    {
        var (axe, breaks) = (Own("axe", 2), 0);
        Tools.OnToolBroken.Join(_ => breaks++);
        for (var chop = 0; chop < 4; chop++)
            NotifyChop(Axe);
        Assert.Equal((0, 1, 0.5f), (axe.durability, breaks, Tools.SpeedMult(Axe)));
        Assert.Contains("×0.5", PromptSuffix(Axe));
        Assert.Equal(("", 1), (PromptSuffix(Pickaxe), Tools.SpeedMult(Pickaxe)));
    }

    [Fact]
    public void A_chainsaw_burns_a_unit_for_five_chops_and_is_a_steel_axe_without()
    {
        Own("chainsaw", 300);
        Warehouse.AddResource(ResourceType.Gasoline, 2);
        List<float> speeds = [];
        for (var chop = 0; chop < 11; chop++)
        {
            speeds.Add(Tools.SpeedMult(Axe));
            Assert.Equal(chop < 5 ? 1 : 0, Warehouse.GetAmount(ResourceType.Gasoline));
            NotifyChop(Axe);
        }
        Assert.Equal([.. Enumerable.Repeat(2f, 10), 1.1f], speeds);
    }

    [Theory]
    [InlineData("pickaxe", 9, "axe", CraftVerdict.NewTool)]
    [InlineData("axe", 9, "steel_axe", CraftVerdict.Upgrade)]
    [InlineData("steel_axe", 0, "axe", CraftVerdict.BlockedBetterOwned)]
    [InlineData("chainsaw", 9, "chainsaw", CraftVerdict.BlockedIntact)]
    [InlineData("chainsaw", 0, "chainsaw", CraftVerdict.Replace)]
    [InlineData("axe", 9, "spoon", CraftVerdict.Unknown)]
    public void Only_a_missing_better_or_broken_tool_is_made(string owned, int durability, string made, CraftVerdict verdict)
    {
        Own(owned, durability);
        Assert.Equal(verdict, Tools.EvaluateCraft(made));
        Assert.Equal(IsCraftAllowed(verdict), Tools.AddTool(made, "factory") is not null);
    }

    [Theory]
    [InlineData("axe", 30, 9, 80, 8, 0)]
    [InlineData("axe", 25, 9, 100, 7, 0)]
    [InlineData("steel_axe", 125, 9, 225, 7, 0)]
    [InlineData("jackhammer", 0, 2, 100, 0, 0)]
    [InlineData("axe", 63, 0, 100, 0, 3000)]
    public void A_repair_takes_grease_first_and_survives_a_kill(string id, int before, int grease, int after, int greaseLeft, int price)
    {
        Wallet.SetMoney(5000);
        Warehouse.AddResource(ResourceType.Grease, grease);
        var tool = Own(id, before);
        Assert.True(Tools.TryRepair(tool, out _));
        _stage.Kill();
        Assert.Equal(after, Tools.GetTool(tool.def.kind)!.durability);
        Assert.Equal((greaseLeft, 5000 - price), (Warehouse.GetAmount(ResourceType.Grease), Wallet.Money));
        Assert.False(Tools.TryRepair(tool, out _));
    }

    [Fact]
    public void The_starter_tool_comes_once_with_the_permit_and_another_costs_money()
    {
        SystemUnlockManager.Instance!.NotifyPermitBought("mine_permit");
        Assert.Equal((null, "pickaxe"), (Tools.GetTool(Axe)?.def.id, Tools.GetTool(Pickaxe)?.def.id));
        Tools.LoadFromSave(new() { starterGranted = [false, true] });
        _stage.Run(0.1);
        Wallet.SetMoney(14_999);
        Assert.False(Tools.TryBuyBasic(Pickaxe, out _));
        Wallet.SetMoney(30_000);
        Assert.True(Tools.TryBuyBasic(Pickaxe, out _));
        Assert.False(Tools.TryBuyBasic(Pickaxe, out _));
        Assert.Equal(15_000, Wallet.Money);
    }

    [Fact]
    public void Spare_tools_of_an_old_save_fill_the_best_and_the_rest_is_refunded_once()
    {
        (string Id, int Durability)[] old = [("steel_axe", 150), ("spoon", 9), ("steel_axe", 200), ("axe", -5), ("pickaxe", 999)];
        Tools.LoadFromSave(
            new() { tools = [.. old.Select(static tool => new ToolInstanceSaveData { id = tool.Id, durability = tool.Durability })] }
        );
        _stage.Run(0.1);
        _stage.Kill();
        Assert.Equal((250, 100), (Tools.GetTool(Axe)!.durability, Tools.GetTool(Pickaxe)!.durability));
        Assert.Equal(2, Warehouse.GetAmount(ResourceType.Grease));
    }
}
