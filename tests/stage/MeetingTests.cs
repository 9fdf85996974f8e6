using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class MeetingTests
{
    [Fact]
    public void Each_game_has_its_own_world_and_keeps_its_installation_and_all_share_the_time()
    {
        using var stage = Stage.NewGame(online: true);
        var other = stage.Meeting.AddPlayer();
        var (money, installation) = (PlayerWallet.Instance!.Money, other.Ask(() => ServerLink.InstallationId));
        Assert.NotEqual(ServerLink.InstallationId, installation);

        var (gift, began, frame) = (500, stage.Now, Time.FrameNumber);
        other.Do(() => PlayerWallet.Instance!.AddMoney(gift));
        other.Do(his => his.RunFrames(10));
        Assert.Equal(frame + 10, Time.FrameNumber);

        other.Do(his => his.Restart(away: TimeSpan.FromMinutes(1)));
        Assert.Equal(money, PlayerWallet.Instance.Money);
        Assert.Equal((money + gift, installation), other.Ask(() => (PlayerWallet.Instance!.Money, ServerLink.InstallationId)));
        Assert.InRange((stage.Now - began).TotalSeconds, 60, 70);
        Assert.Throws<StageException>(() => other.Ask(() => PlayerWallet.Instance));
    }
}
