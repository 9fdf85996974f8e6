using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class VideoRequestTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();
    private readonly List<string> _answers = [];

    private static AdsManager Ads => AdsManager.Instance!;
    private static StandInVideos Videos => (StandInVideos)Ads.service;

    public void Dispose() => _stage.Dispose();

    [Theory]
    [InlineData(true, false, false, "a paid")]
    [InlineData(true, true, true, "a show_error")]
    [InlineData(false, false, false, "a no_internet")]
    [InlineData(false, true, false, "a load_timeout")]
    public void Each_request_gets_one_answer(bool isReady, bool isOnline, bool fails, string answer)
    {
        (Videos.IsReady, Videos.IsNetworkReachable, Videos.FailsToShow) = (isReady, isOnline, fails);
        Ask("a");
        _stage.Run(8.5);
        Assert.Equal([answer], _answers);
    }

    [Fact]
    public void A_wait_refuses_others_and_ends_when_it_is_unwanted_cancelled_or_the_video_comes()
    {
        Videos.IsReady = false;
        Ask("a");
        Ask("b");
        Ads.SetPendingRewardedGuard("a", () => false);
        _stage.Run(0.1);
        Ask("c");
        Assert.True(Ads.CancelPendingRewarded());
        Ask("d");
        _stage.Run(1);
        Videos.IsReady = true;
        _stage.Run(5.5);
        Assert.Equal(["b busy", "a cancelled", "d paid"], _answers);
    }

    [Fact]
    public void The_late_end_of_a_stuck_video_does_not_decide_the_next()
    {
        Ask("a");
        VideoCardUI.Instance!.IsEnabled = false;
        for (var i = 0; i < 1210; i++)
            GameLoop.RunFrame(0.1);
        VideoCardUI.Instance.IsEnabled = true;
        Ask("b");
        _stage.Run(5.5);
        Assert.Equal(["a stuck", "b paid"], _answers);
    }

    [Theory]
    [InlineData("Max 5", null)]
    [InlineData("x.5", null)]
    [InlineData("2× money", "2×")]
    [InlineData("Take x2.", "x2")]
    [InlineData("3×1,5", "×1,5")]
    public void A_multiplier_is_found_in_a_label(string label, string? mark) =>
        Assert.Equal(mark, RewardedButtonUI.ExtractMultiplier(label));

    private void Ask(string placement) =>
        Ads.ShowRewarded(
            placement,
            () => _answers.Add($"{placement} paid"),
            () => _answers.Add($"{placement} {Ads.LastNotRewardedReason}")
        );
}
