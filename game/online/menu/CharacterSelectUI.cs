namespace Quarnby;

[Pending]
public sealed class CharacterSelectUI : Component
{
    public void RequestDeleteProgress() { }
}
