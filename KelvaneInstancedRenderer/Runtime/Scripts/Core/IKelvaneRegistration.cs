namespace Quarnby;

/// <summary>What the renderer asks of the tracker that keeps a source's chunks and prototypes.</summary>
public interface IKelvaneRegistration
{
    bool IsRegistered { get; }

    /// <summary>Grows by one with each registration and each shutdown.</summary>
    uint RegistrationVersion { get; }

    bool Initialize();

    void Shutdown();

    /// <summary>Hands over the edits that the source has staged; called once a frame, in the upload step.</summary>
    void FlushToCore();
}
