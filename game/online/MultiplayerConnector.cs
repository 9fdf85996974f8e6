namespace Quarnby;

[Pending]
public sealed class MultiplayerConnector : Manager<MultiplayerConnector>
{
    public void DisconnectForSceneExit() { }
}
