namespace Quarnby;

/// <summary>Who shifts. With a selector, the driver only chooses between drive, neutral, reverse and park.</summary>
public enum TransmissionType
{
    Manual,
    Automatic,
    Automatic_DNRP,
}
