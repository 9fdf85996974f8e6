namespace Quarnby;

/// <summary>Where a system has one volume for calls and one for media, this keeps them in step. A desktop has only one.</summary>
public sealed class VoiceCallVolumeSync : IDisposable
{
    public void Tick() { }

    public void Dispose() { }
}
