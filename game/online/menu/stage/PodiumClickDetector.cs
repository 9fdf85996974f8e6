namespace Quarnby;

[Pending]
public sealed class PodiumClickDetector : Component
{
    public void SetClickEnabled(bool isEnabled) { }
}
