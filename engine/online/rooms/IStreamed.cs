using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>The component whose state a <see cref="NetworkObject"/> carries from its owner to the others.</summary>
public interface IStreamed
{
    /// <summary>The object has its owner and was just activated.</summary>
    void Instantiated(NetworkObject networked);

    /// <summary>At the owner's, <see cref="Rooms.SamplesPerSecond"/> times a second. If nothing is written, nothing is sent.</summary>
    void WriteSample(SampleWriter sample);

    /// <summary>At the others', as each sample arrives.</summary>
    void ReadSample(ref SampleReader sample);
}
