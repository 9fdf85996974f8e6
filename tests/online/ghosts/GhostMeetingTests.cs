using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class GhostMeetingTests
{
    [Fact]
    public void Friends_who_begin_together_stand_beside_each_other()
    {
        using var stage = Stage.NewGame(elsewhere: true);
        var vera = stage.Meeting.AddPlayer();
        var hers = vera.Ask(static () => LocalPlayerRig.PlayerTransform!.Position);
        Assert.InRange(Vector3.Distance(LocalPlayerRig.PlayerTransform!.Position, hers), 0.3f, 5);
    }

    [Fact]
    public void The_ghost_of_a_real_game_keeps_up_with_its_truck_on_the_road_and_parks_where_it_stops()
    {
        using var stage = Stage.NewGame(online: true);
        var vera = stage.Meet("Vera");
        var ghost = Assert.Single(RemoteAvatarView.Active);
        vera.Do(static hers => hers.GetIn(CarEnterExit.All[0].Node));
        for (var second = 0; second < 5; second++)
        {
            vera.Do(static hers => hers.Hold(Key.W, 1));
            var truck = vera.Ask(static () => CarEnterExit.CurrentDrivenCar!.Node.Position);
            Assert.True(ghost.IsDrivingVisible);
            Assert.InRange(Maths.FlatDistance(truck, ghost.Node.Position), 0, 0.3f + (ghost.NetSpeed * 0.2f));
            Assert.Equal(truck.Y, ghost.Node.Position.Y, 0.15f);
        }
        Assert.True(ghost.NetSpeed > 8);

        vera.Do(static hers => hers.Hold(Key.Space, 5));
        vera.Do(static hers => hers.GetOut());
        stage.Run(2);
        Assert.True(ghost is { HasParkedVisible: true, IsWalkingVisible: true });
        var parked = Scenes.FindNamed("NetParked_" + vera.ActorNumber)!;
        Assert.True(Vector3.Distance(parked.Position, vera.Ask(static () => CarEnterExit.All[0].Node.Position)) < 0.2f);

        vera.Do(static hers => hers.Restart());
        stage.AwaitRoomWith(vera);
        stage.Run(2);
        Assert.True(Assert.Single(RemoteAvatarView.Active).HasParkedVisible);
    }
}
