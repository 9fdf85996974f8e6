namespace Quarnby.Tests;

public sealed class TalentRulesTests : IDisposable
{
    private readonly Run _run = new();
    private readonly ProfessionManager _professions;
    private readonly TalentManager _talents;
    private readonly PlayerWallet _wallet;

    public TalentRulesTests()
    {
        _professions = _run.Scene.Add("professions").Add<ProfessionManager>();
        _talents = _run.Scene.Add("talents").Add<TalentManager>();
        _wallet = _run.Scene.Add("wallet").Add<PlayerWallet>();
        _professions.LoadFromSave(null);
        _talents.LoadFromSave(null);
    }

    public void Dispose() => _run.Dispose();

    private void SetLevels(params int[] levels)
    {
        for (var i = 0; i < levels.Length; i++)
            _professions.DebugSetLevel((ProfessionType)i, levels[i]);
    }

    private static TalentSetSaveData ThreeFullTrees(params string[] chosenMilestones)
    {
        var nodes = TalentCatalog.Nodes.Where(n => n.implemented).ToList();
        return new()
        {
            nodeIds = [.. nodes.Select(n => n.id)],
            ranks = [.. nodes.Select(n => n.cap)],
            milestoneIds = [.. chosenMilestones],
            milestoneChoices = [.. chosenMilestones.Select(_ => 0)],
        };
    }

    [Theory]
    [InlineData("prof_oil", -267.92, 209.32)]
    [InlineData("oil_speed", -310.52, 382.20)]
    [InlineData("oil_wear", -520.83, 267.32)]
    [InlineData("oil_dispatcher", -966.05, 696.39)]
    [InlineData("wood_speed", 310.52, -382.20)]
    [InlineData("hybrid_ow", 186.20, -107.50)]
    public void The_tree_has_a_place_for_everything(string id, float x, float y)
    {
        Assert.Equal("", TalentTree.Validate());
        var node = TalentTree.Get(TalentTree.IdFromObjectName($"Node_{id} (2)"))!;
        Assert.InRange(Vector2.Distance(new(x, y), new(node.x, node.y)), 0, 0.02f);
    }

    [Fact]
    public void Points_belong_to_their_profession_and_end_at_the_cap()
    {
        SetLevels(30);
        Assert.False(_talents.TryAddPoints("oil_speed", 26));
        Assert.False(_talents.TryAddPoints("mine_speed", 1));
        Assert.True(_talents.TryAddPoints("oil_speed", 25));
        Assert.Equal(5, _talents.GetTotalFreePoints());

        SetLevels(100, 100, 100);
        foreach (var node in TalentCatalog.Nodes)
            _talents.TryAddPoints(node.id, _talents.GetRoom(node));
        Assert.Equal((250, 0), (_talents.GetTotalSpent(), _talents.GetFreePoints(ProfessionType.Wood)));
    }

    [Fact]
    public void A_milestone_is_chosen_once_and_only_when_reached()
    {
        SetLevels(50);
        _talents.TryAddPoints("oil_speed", 25);
        _talents.TryAddPoints("oil_wear", 20);
        Assert.False(_talents.TryChooseMilestone("oil_50", 1));
        _talents.TryAddPoints("oil_fuel", 5);
        Assert.True(_talents.TryChooseMilestone("oil_50", 1));
        Assert.False(_talents.TryChooseMilestone("oil_50", 0));
        Assert.True(_talents.IsOptionActive(TalentCatalog.OilDeep));
    }

    [Fact]
    public void Over_the_cap_skills_work_in_part_and_the_last_milestone_rests()
    {
        _talents.LoadFromSave(new() { set0 = ThreeFullTrees("oil_100", "mine_100", "wood_100") });
        Assert.Equal((83, TalentManager.ScaleReason.VipInactive), (_talents.EffectPercent, _talents.ScaleReasonNow));
        Assert.Equal(1.2083f, TalentManager.GetBusMult(CharacterBonusType.OilProductionSpeed), 0.0001f);
        Assert.Equal(
            (true, true, false),
            (TalentManager.OilFountainActive, TalentManager.MineGoldVeinActive, TalentManager.WoodFellingActive)
        );

        _talents.LoadFromSave(new() { set0 = ThreeFullTrees("mine_100", "wood_100") });
        Assert.False(_talents.TryChooseMilestone("oil_100", 0));
        Assert.True(TalentManager.WoodFellingActive);
    }

    [Fact]
    public void The_first_respec_is_free_and_the_next_is_paid_by_the_point()
    {
        SetLevels(3);
        _talents.TryAddPoints("oil_speed", 3);
        Assert.True(_talents.TryRespecForMoney());
        Assert.False(_talents.TryRespecForGems());
        _talents.TryAddPoints("oil_speed", 3);
        _wallet.TrySpendMoney(_wallet.Money);
        _wallet.AddMoney(5999);
        Assert.False(_talents.TryRespecForMoney());
        _wallet.AddMoney(1);
        Assert.True(_talents.TryRespecForMoney());
        Assert.Equal((0, 3, 2), (_wallet.Money, _talents.GetTotalFreePoints(), _talents.RespecCount));
    }

    [Fact]
    public void The_second_set_has_ranks_of_its_own_and_a_wait_between_switches()
    {
        SetLevels(3);
        _talents.TryAddPoints("oil_wear", 3);
        Assert.False(_talents.TrySwitchSet());
        _wallet.AddGems(400 - _wallet.Gems);
        Assert.True(_talents.TryBuySecondSetWithGems() && _talents.TrySwitchSet());
        Assert.Equal((0, 1f, 3600L), (_wallet.Gems, TalentManager.RigWearMult, _talents.SetSwitchRemainingSeconds));
        Assert.False(_talents.TrySwitchSet());

        _talents.LoadFromSave(_talents.GetSaveData());
        Assert.Equal((1, 0), (_talents.ActiveSetIndex, _talents.GetTotalSpent()));
        _talents.DebugGrantSecondSet();
        Assert.True(_talents.TrySwitchSet());
        Assert.Equal(0.97f, TalentManager.RigWearMult, 0.0001f);
    }

    [Fact]
    public void A_clock_that_was_set_back_makes_no_wait_longer()
    {
        var tomorrow = GameClock.UtcNowUnix + 86_400;
        _talents.LoadFromSave(new() { lastSetSwitchUnix = tomorrow, lastBlastUnix = tomorrow });
        Assert.Equal((3600L, 600L), (_talents.SetSwitchRemainingSeconds, _talents.BlastCooldownRemainingSeconds));
    }

    [Fact]
    public void The_blasts_wait_is_told_in_minutes() =>
        Assert.Equal(["0:00", "9:05", "61:05"], ((long[])[-5, 545, 3665]).Select(TalentMilestoneRuntime.FormatTime));

    [Fact]
    public void A_foreign_record_loads_as_far_as_it_makes_sense()
    {
        var set = new TalentSetSaveData
        {
            nodeIds = ["gone", "oil_speed", "oil_wear", "oil_fuel"],
            ranks = [5, 99, -3],
            milestoneIds = ["oil_50", "mine_50"],
            milestoneChoices = [2, 1],
        };
        _talents.LoadFromSave(
            new()
            {
                set0 = set,
                activeSet = 1,
                freeRespecs = -2,
                catalogVersion = 1,
            }
        );
        _talents.LoadFromSave(_talents.GetSaveData());
        Assert.Equal((0, 25, 1), (_talents.ActiveSetIndex, _talents.GetTotalSpent(), _talents.FreeRespecs));
        Assert.Equal((-1, 1), (_talents.GetMilestoneChoice("oil_50"), _talents.GetMilestoneChoice("mine_50")));
    }
}
