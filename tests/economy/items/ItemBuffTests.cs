using Quarnby.Content;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ItemBuffTests
{
    private static ItemBuffManager Buffs => ItemBuffManager.Instance!;

    private static bool Take(string id) => ItemCatalog.Get(id).useEffect!.Apply(ItemCatalog.Get(id));

    [Fact]
    public void Uses_add_time_until_most_of_one_would_be_wasted()
    {
        using var stage = Stage.NewGame();
        PlayerInventory.Instance!.AddItem(ItemCatalog.Get("chocolate"), 5);

        Assert.Equal([true, true, true, false], Enumerable.Range(0, 4).Select(static _ => PlayerInventory.Instance!.TryUseFromSlot(0)));

        Assert.Equal((360, 2), (Buffs.GetSecondsLeft("chocolate"), PlayerInventory.Instance.GetCount(ItemCatalog.Get("chocolate"))));
        Assert.NotNull(ItemCatalog.Get("chocolate").useEffect!.LastDeclineMessage);
    }

    [Fact]
    public void The_strongest_raise_and_the_strongest_cut_count()
    {
        using var stage = Stage.NewGame();
        var before = CharacterBonusManager.GetMult(CharacterBonusType.HarvestSpeed);

        Assert.All(["beer", "kvass", "energy_drink", "cigarettes"], static id => Assert.True(Take(id)));

        Assert.Equal(before * 1.2f, CharacterBonusManager.GetMult(CharacterBonusType.HarvestSpeed), 0.001f);
        Assert.Equal(1.3f * 0.95f, ItemBuffManager.MoveSpeedMult, 0.001f);
    }

    [Fact]
    public void Buffs_reach_the_rig_the_contracts_and_the_legs()
    {
        using var stage = Stage.NewGame();
        var (rig, contract, player) = (OilRigController.All[0], new ContractData { rewardMoney = 10_000 }, LocalPlayerRig.PlayerTransform!);
        var (interval, reward, stride) = (rig.CurrentProductionInterval, ContractManager.Instance!.GetRewardMoney(contract), Stride());

        Assert.All(["cigarettes", "cigar", "energy_drink"], static id => Assert.True(Take(id)));

        Assert.Equal(interval / 1.1f, rig.CurrentProductionInterval, 0.01f);
        Assert.Equal(reward * 1.05f, ContractManager.Instance.GetRewardMoney(contract), 1f);
        Assert.Equal(1.3f * 0.95f, Stride() / stride, 0.06f);

        float Stride()
        {
            var from = player.Position;
            stage.Hold(Key.S, 1);
            stage.Run(0.5);
            return Vector3.Distance(from, player.Position);
        }
    }

    [Fact]
    public void Buffs_reach_fuel_experience_and_the_price_of_oil()
    {
        using var stage = Stage.NewGame();
        var (rig, terminal) = (OilRigController.All[0], Scenes.Find<OilRefineryTerminal>()!);
        rig.AddFuel(10);
        Assert.True(rig.TryStartProduction());
        var (price, burnt) = (terminal.BuildSaleData().PricePerUnit, FuelOfACycle());

        Assert.All(["green_tea", "coffee", "cigar"], static id => Assert.True(Take(id)));

        Assert.Equal(price * 1.05f, terminal.BuildSaleData().PricePerUnit, 1f);
        Assert.Equal(23, ProfessionManager.Instance!.AddExp(ProfessionType.Oil, 20, workExp: false));
        Assert.Equal(0.85f * burnt, FuelOfACycle(), 0.001f);

        float FuelOfACycle()
        {
            var before = rig.CurrentFuel;
            stage.RunUntil(() => rig.CurrentFuel < before);
            return before - rig.CurrentFuel;
        }
    }

    [Fact]
    public void In_Arabic_the_percents_are_turned_once_wherever_they_stand()
    {
        using var stage = Stage.NewGame();
        LocalizationManager.Instance!.SetLanguage("ar");
        Take("beer");
        stage.Run(0.5);
        Assert.All(
            [ItemCatalog.Get("beer").EffectLine, HudHintToastUI.Instance!.messageText!.Text],
            static line => Assert.Contains("%02+", line)
        );
    }

    [Fact]
    public void A_buff_counts_down_over_a_restart_and_ends()
    {
        using var stage = Stage.NewGame();
        Take("water");
        stage.Run(5);

        stage.Restart(away: TimeSpan.FromHours(3));
        stage.Run(2);
        Assert.InRange(Buffs.GetSecondsLeft("water"), 112, 113.1f);
        Assert.Equal(1.1f, ItemBuffManager.MoveSpeedMult, 0.001f);
        Assert.True(ActiveBuffsHudUI.Instance!.IsShown("item_water"));

        Buffs.LoadFrom(
            new()
            {
                active =
                [
                    new()
                    {
                        buffId = "water",
                        itemId = "water",
                        secondsLeft = 0.5f,
                    },
                ],
            }
        );
        stage.Run(1);
        Assert.Equal((0, 1, false), (Buffs.ActiveCount, ItemBuffManager.MoveSpeedMult, ActiveBuffsHudUI.Instance.IsShown("item_water")));
    }
}
