namespace Quarnby;

/// <summary>A part of the driver's screen.</summary>
public abstract class Veltra_UIComponent : Veltra_GenericComponent
{
    protected static Veltra_CarController? PlayerVehicle => VeltraSceneManager.activePlayerVehicle;
}
