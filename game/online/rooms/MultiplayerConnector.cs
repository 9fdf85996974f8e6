namespace Quarnby;

[Pending]
public sealed class MultiplayerConnector : Manager<MultiplayerConnector>
{
    /// <summary>Also that of panels built in code.</summary>
    public Font? nameplateFont;

    public void PushPropsNow() { }

    public void DisconnectForSceneExit() { }
}
