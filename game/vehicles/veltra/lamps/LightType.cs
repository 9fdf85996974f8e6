namespace Quarnby;

/// <summary>What a vehicle's lamp is for.</summary>
public enum LightType
{
    Headlight_LowBeam,
    Headlight_HighBeam,
    Brakelight,
    Taillight,
    Reverselight,
    IndicatorLeftLight,
    IndicatorRightLight,
}
