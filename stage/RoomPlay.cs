namespace Quarnby.Staging;

/// <summary>Getting together in the game's rooms.</summary>
public static class RoomPlay
{
    /// <summary>Waits until the game is in a room.</summary>
    public static Stage InRoom(this Stage stage)
    {
        stage.RunUntil(static () => Rooms.LocalPlayer?.Proxy is not null, within: 90);
        return stage;
    }

    /// <summary>Another real game of this name, once it is in this game's room and the two see each other.</summary>
    public static OtherPlayer Meet(this Stage stage, string name)
    {
        var other = stage.InRoom().Meeting.AddPlayer();
        other.Do(() => SaveManager.Instance!.CurrentData!.playerName = name);
        stage.AwaitRoomWith(other);
        return other;
    }

    public static void AwaitRoomWith(this Stage stage, OtherPlayer other)
    {
        stage.InRoom();
        other.Do(static theirs => theirs.InRoom());
        stage.Run(0.3);
        if (Rooms.CurrentRoom?.Name != other.Ask(static () => Rooms.CurrentRoom?.Name))
            throw new StageException("The two games are in different rooms.");
    }

    /// <summary>A scripted player whose ghost stands there.</summary>
    public static ScriptedPlayer MeetScripted(this Stage stage, string name, Vector3 position)
    {
        var scripted = stage.InRoom().Meeting.AddScripted(name);
        scripted.Appear(NetPlayerProxyPool.ProxyPrefabId, position);
        scripted.StandAt(position);
        stage.RunFrames(2);
        return scripted;
    }

    public static void StandAt(this ScriptedPlayer scripted, Vector3 position) =>
        scripted.Stream(new StateSample(position, Yaw: 0, Speed: 0, StateSample.FlagTeleport).Write);
}
