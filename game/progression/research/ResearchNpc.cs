namespace Quarnby;

[Pending]
public sealed class ResearchNpc : Component
{
    public static ResearchNpc? First => null;
}
