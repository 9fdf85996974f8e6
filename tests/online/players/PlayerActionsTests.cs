using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class PlayerActionsTests
{
    private static readonly string[] Others = ["OpenChat", "Talk", "EmoteButton", "Interact"];

    [Fact]
    public void The_buttons_beside_players_are_seen_whole_and_cover_no_others()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (player, camera) = (PlayerInteraction.Local!, Camera.Main!);
        var (eve, ada) = (stage.MeetPartner("Eve"), stage.MeetPartner("Ada"));
        InteractionOffers.Register(
            new(player, InteractionSlot.Building, InteractionIcon.Buy, null, priority: 9) { Visible = true, Text = "Buy" }
        );
        var seen = 0;
        for (var aside = -2.5f; aside < 3; aside += 0.5f)
        {
            eve.StandAt(Beside(aside, 0.5f));
            ada.StandAt(Beside(aside + 0.4f, 0.8f));
            stage.Run(0.6);
            List<Node> others = [.. Others.Select(static name => Scenes.FindNamed(name)!), .. HudLeftDock.Instance!.Node.Children];
            List<Area> taken = [.. others.Where(static part => part.IsActive).Select(static part => part.Rect.ScreenArea)];
            foreach (var group in Scenes.FindAll<GhostActionGroupUI>())
            {
                var area = group.Node.Rect.ScreenArea;
                Assert.Equal(area, area.Within(new(0, 0, Screen.Width, Screen.Height)));
                Assert.DoesNotContain(taken, area.Overlaps);
                taken.Add(area);
                seen++;
            }
        }
        Assert.InRange(seen, 8, 22);

        Vector3 Beside(float right, float back) => player.Node.Position + (camera.Node.Right * right) - (player.Node.Forward * back);
    }

    [Fact]
    public void Others_are_pictured_as_they_are_dressed()
    {
        using var stage = Stage.NewGame(draw: true, online: true).InRoom();
        var eve = stage.Enlist(stage.MeetPartner("Eve"));
        eve.Set(
            new() { [MultiplayerProps.Character] = "engineer", [MultiplayerProps.FistFightProtocol] = FistFightManager.ProtocolVersion }
        );
        eve.StandAt(PlayerInteraction.Local!.Node.Position + PlayerInteraction.Local.Node.Forward);
        foreach (var skin in (string[])["engineer_surveyor", "engineer_polar"])
        {
            eve.Set(MultiplayerProps.Skin, skin);
            stage.Run(0.6);
            var face = SkinManager.Get(skin)!.Face;
            Assert.NotSame(CharacterBonusManager.Instance!.GetCharacterById("engineer")!.icon, face);
            Assert.Contains(Scenes.FindAll<PartyMemberRowUI>(), row => row.portrait.Sprite == face);
            stage.Press(Key.X);
            Assert.Same(face, Scenes.Find<FistFightDialogUI>()!.opponentFace.Sprite);
            stage.Press(Key.Escape);
        }
    }

    [Fact]
    public void A_key_goes_to_the_nearest_player_for_whom_it_does_something()
    {
        using var stage = Stage.NewGame(online: true).InRoom();
        var (eve, ada) = (stage.Enlist(stage.MeetPartner("Eve")), stage.MeetPartner("Ada"));
        var (me, ahead) = (PlayerInteraction.Local!.Node.Position, PlayerInteraction.Local.Node.Forward);
        eve.Set(MultiplayerProps.FistFightProtocol, FistFightManager.ProtocolVersion);
        eve.StandAt(me + ahead);
        ada.StandAt(me + (ahead * 3));
        stage.Run(0.6);
        stage.Press(Key.C);
        Assert.Equal(ada.ActorNumber, PartyManager.Instance!.PendingOutgoingActor);
        stage.Run(0.4);
        stage.Press(Key.C);
        Assert.True(stage.Sees(Loc.Get("party_err_pending")));
        stage.Press(Key.X);
        Assert.True(stage.Sees(Loc.Get("ff_dlg_body_out", "Eve")));
    }
}
