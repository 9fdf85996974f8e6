namespace Quarnby;

[Pending]
public sealed class GameIntroFTUE : Component
{
    public bool introCompleted = true;
}
