namespace Quarnby;

[Pending]
public sealed class CharacterSelectBootstrap : Component
{
    public bool SlotsReady => true;
}
