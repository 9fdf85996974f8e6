namespace Quarnby;

[Pending]
public sealed class GameIntroFTUE : Manager<GameIntroFTUE>
{
    public bool introCompleted = true;

    public void SetIntroCompleted(bool completed) { }
}
