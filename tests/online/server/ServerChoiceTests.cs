/*
 * Plays through the choice of a server in the settings, and through what the player is told while
 * the link comes, fails and returns. Each test drives a staged game by taps and keys, then reads
 * the screen texts and the state of ServerLink or GameClock. Choose walks the settings to one
 * option and applies it, while the gamepad test opens the panel directly. An address has the form
 * host:port#tail, and the tests spoil one part at a time.
 */
using System.Net;
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ServerChoiceTests
{
    [Fact]
    public void An_address_typed_in_the_settings_connects_and_is_kept_and_none_plays_alone()
    {
        using var stage = Stage.AtMenu(online: true);
        stage.Press(Key.Enter);
        stage.Run(3);
        var own = ServerLink.InstallationId;

        // A text that is no address leaves the own server in use and the panel open, so it has to
        // be cancelled before the next choice.
        Choose(stage, "Choice_server_choice_address", "no address");
        Assert.True(ServerLink.IsOwnServer && stage.Sees("Apply"));
        stage.Tap("Cancel");
        Choose(stage, "Choice_server_choice_address", stage.Meeting.Server.Address.ToString());
        stage.Run(1);
        stage.Tap("AsGuest");
        stage.Run(0.3);
        Assert.True(stage.Sees("Connected to 127.0.0.1"));
        Assert.True(GameClock.IsVerified);
        var abroad = ServerLink.InstallationId;
        Assert.NotEqual(own, abroad);

        stage.Restart();
        // The other server's installation id, still there after the restart, proves that the typed
        // address was kept.
        Assert.Equal((LinkStatus.Up, abroad), (ServerLink.Status, ServerLink.InstallationId));
        stage.Press(Key.Enter);
        stage.Run(3);
        Choose(stage, "Choice_server_choice_none");
        Assert.True(stage.Sees("Playing alone: no server is set"));
        Assert.False(Rooms.CanConnect);
    }

    [Fact]
    public void An_address_that_leads_nowhere_says_what_to_do_and_is_typed_on()
    {
        // Port 0 lets the system pick a free port, so the real one has to be read from the server
        // afterwards.
        using var server = new StageServer(static options => options with { Listen = new(IPAddress.Any, 0) });
        using var stage = Stage.AtMenu(online: true);
        stage.Run(1);
        var (right, port) = (server.Address.ToString(), server.Address.Port);
        Choose(stage, "Choice_server_choice_address", "127.0.0.1:9" + right[right.IndexOf('#')..]);
        Assert.True(stage.Sees(Loc.Get("server_help_unreachable")));
        Retype($"127.0.0.1:{port}");
        Assert.True(stage.Sees(Loc.Get("server_help_incomplete")));
        // Typed without selecting first, this is added to the address still in the field; the tail
        // is then present but too short.
        stage.Type("#12ab");
        stage.Press(Key.Enter);
        Assert.True(stage.Sees(Loc.Get("server_help_incomplete")));
        // A tail of 64 digits passes as complete, so the attempt gets as far as comparing
        // certificates and fails there.
        Retype($"127.0.0.1:{port}#{new string('0', 64)}");
        Assert.True(stage.Sees(Loc.Get("server_help_certificate")));
        Retype(right);
        Assert.True(ServerLink.IsUp && !stage.Sees("Apply"));

        void Retype(string address)
        {
            // Selecting everything first makes the typed text replace the old address.
            stage.Hold([Key.LeftControl, Key.A], 0.1f);
            stage.Type(address);
            stage.Press(Key.Enter);
            stage.Run(0.5);
        }
    }

    [Fact]
    public void A_gamepad_empties_the_old_address_by_holding_one_button()
    {
        using var stage = Stage.AtMenu(online: true);
        stage.Run(2.5);
        var choice = SettingsPanelUI.Instance!.serverPanel!;
        choice.OpenForAddress();
        choice.addressInput.Text = "0123456789";
        stage.Press(Key.GamepadUp);
        // Ten characters have to go during this one hold, so deleting a single one per press would
        // not pass.
        stage.Hold(Key.GamepadWest, 1.8f);
        Assert.Equal("", choice.addressInput.Text);
    }

    [Fact]
    public void The_state_of_the_link_names_the_server_in_Arabic_too()
    {
        using var stage = Stage.NewGame(elsewhere: true);
        LocalizationManager.Instance!.SetLanguage("ar");
        // In a line that runs from the right, numbers are kept turned round.
        Assert.EndsWith(" 1.0.0.721", LinkTexts.Status);
    }

    [Fact]
    public void A_server_that_stops_in_mid_play_is_told_of_and_found_again()
    {
        using var stage = Stage.NewGame(elsewhere: true);
        stage.Meeting.Server.Stop();
        stage.RunUntil(() => stage.Sees(Loc.Get("server_notice_lost")), within: 5);
        Assert.Equal(LinkStatus.Unreachable, ServerLink.Status);

        stage.Meeting.Server.Start();
        stage.RunUntil(() => stage.Sees(Loc.Get("server_notice_back")), within: 15);
    }

    [Fact]
    public void This_computers_own_server_never_vouches_for_the_time()
    {
        using var stage = Stage.NewGame(online: true);
        GameClock.RequestSync();
        stage.Run(0.2);
        Assert.True(ServerLink.IsUp);
        Assert.False(GameClock.IsVerified);
    }

    private static void Choose(Stage stage, string choice, string? address = null)
    {
        // The panel may still be open from an earlier call, so Settings is tapped only when it is
        // closed.
        if (!SettingsPanelUI.Instance!.IsOpen)
            stage.Tap("Settings");
        stage.Run(0.3);
        stage.Tap(Loc.Get("settings_section_general"));
        stage.Tap("Server");
        stage.Run(0.3);
        stage.Tap(choice);
        if (address is not null)
            stage.Type(address);
        stage.Tap("Apply");
        stage.Run(0.3);
    }
}
