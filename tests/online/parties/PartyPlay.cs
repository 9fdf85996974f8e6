using Quarnby.Staging;

namespace Quarnby.Tests;

internal static class PartyPlay
{
    public const int Oil = (int)ResourceType.Oil;

    public static PartyManager Party => PartyManager.Instance!;
    public static PartyOrderManager Orders => PartyOrderManager.Instance!;
    public static PartyOrderNPC Foreman => PartyOrderNPC.FindByNpcId("artel_foreman")!;
    public static long Money => PlayerWallet.Instance!.Money;

    /// <summary>For the active order.</summary>
    public static int Delivered => Orders.Active!.DeliveredTotal;

    /// <summary>What an order pays to all.</summary>
    public static int Pool => PartyOrderManager.PoolOf(Foreman.Data!.contracts[0]).money;

    /// <summary>A scripted player who speaks the parties' protocol.</summary>
    public static ScriptedPlayer MeetPartner(this Stage stage, string name, string characterId = "worker")
    {
        var scripted = stage.MeetScripted(name, LocalPlayerRig.PlayerTransform!.Position + new Vector3(30, 0, 0));
        scripted.Set(
            new()
            {
                [MultiplayerProps.PartyProtocol] = PartyManager.ProtocolVersion,
                [MultiplayerProps.Character] = characterId,
                [MultiplayerProps.Level] = 12,
            }
        );
        stage.RunFrames(2);
        return scripted;
    }

    public static void Send(this Stage stage, ScriptedPlayer from, byte code, object? content = null)
    {
        from.Raise(code, content, Party.LocalActor);
        stage.RunFrames(2);
    }

    public static ScriptedPlayer Enlist(this Stage stage, ScriptedPlayer member)
    {
        Assert.True(Party.TryInvite(member.ActorNumber, out _));
        stage.Send(member, PartyManager.EvtReply, true);
        member.Set(MultiplayerProps.Party, member.TakeEvents()[^1].Content);
        stage.RunFrames(2);
        return member;
    }

    public static void Enlist(this Stage stage, OtherPlayer member)
    {
        Assert.True(Party.TryInvite(member.ActorNumber, out _));
        stage.RunFrames(3);
        member.Do(static () => Party.AcceptIncoming());
        stage.Run(0.2);
    }

    /// <summary>Another real game, in this one's party, which has an order.</summary>
    public static OtherPlayer MeetForOrder(this Stage stage)
    {
        var vera = stage.Meet("Vera");
        stage.Enlist(vera);
        TakeOrder();
        return vera;
    }

    /// <summary>With the pick-ups of both in his bays.</summary>
    public static OtherPlayer MeetAtForeman(this Stage stage)
    {
        var vera = stage.MeetForOrder();
        vera.Do(static hers => PartyTrial.ComeToForeman(hers, -10.5f));
        PartyTrial.ComeToForeman(stage, 10.5f);
        return vera;
    }

    /// <summary>However many there were today.</summary>
    public static void TakeOrder()
    {
        Orders.DebugResetLimits();
        Assert.True(Orders.TryAccept(Foreman, Foreman.Data!.contracts[0], out _));
    }

    /// <summary>What is in the hands and in the vehicle.</summary>
    public static bool TryDeliver() => Orders.TryDeliver(Foreman, out _);

    /// <summary>The other player parks at the foreman and delivers four units.</summary>
    public static void BringFour(this Stage stage, OtherPlayer member)
    {
        member.Do(static theirs => PartyTrial.ComeToForeman(theirs, -10.5f));
        member.Do(static () => ExchangeTrial.Stock(Oil, 4));
        Assert.True(member.Ask(TryDeliver));
        stage.Run(0.3);
    }

    /// <param name="meanwhile">What happens between the answer and the leader's confirm.</param>
    public static void JoinPartyOf(this Stage stage, ScriptedPlayer leader, Action? meanwhile = null)
    {
        var id = $"P{leader.ActorNumber}-ABCD";
        leader.Set(MultiplayerProps.Party, id);
        stage.Send(leader, PartyManager.EvtInvite, new object[] { id, 1 });
        Party.AcceptIncoming();
        meanwhile?.Invoke();
        stage.Send(leader, PartyManager.EvtConfirm, id);
        leader.TakeEvents();
    }
}
