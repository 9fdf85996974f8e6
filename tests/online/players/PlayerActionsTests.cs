using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PlayerActionsTests
{
    [Fact]
    public void The_buttons_beside_a_player_at_the_edge_are_seen_whole_and_cover_no_others()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (player, camera) = (PlayerInteraction.Local!, Camera.Main!);
        var eve = stage.MeetPartner("Eve");
        InteractionOffers.Register(
            new(player, InteractionSlot.Building, InteractionIcon.Buy, null, priority: 9) { Visible = true, Text = "Buy" }
        );
        var seen = 0;
        for (var aside = 0.5f; aside < 3; aside += 0.5f)
        {
            eve.StandAt(player.Node.Position + (camera.Node.Right * aside) - (player.Node.Forward * 0.5f));
            stage.Run(0.6);
            var below = InteractionUI.Instance!.primaryButton!.Node;
            if (!below.IsActiveInTree || Scenes.Find<GhostActionGroupUI>() is not { } group)
                continue;
            var area = group.Node.Rect.ScreenArea;
            Assert.InRange(area.Max.X, 0, Screen.Width);
            Assert.True(area.Max.X <= below.Rect.ScreenArea.X || area.Y >= below.Rect.ScreenArea.Max.Y, $"{aside} m aside");
            seen++;
        }
        Assert.InRange(seen, 3, 5);
    }
}
