/*
 * Holds the light switches that ReadVehicleInputs copies into the car's readings.
 */
namespace Quarnby;

[Pending]
public sealed class Veltra_Lights : Veltra_Component
{
    public bool lowBeamHeadlights, highBeamHeadlights;
    public bool indicatorsLeft, indicatorsRight, indicatorsAll;
}
