namespace Quarnby;

/// <summary>Something of the vehicle package that belongs to no single vehicle, such as its camera.</summary>
public abstract class Veltra_GenericComponent : Component
{
    protected static Veltra_Settings? VeltraSettings => Veltra_RuntimeSettings.VeltraSettingsInstance;
    protected static Veltra_SceneManager VeltraSceneManager => Veltra_SceneManager.Instance;
}
