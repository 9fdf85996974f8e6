namespace Quarnby.Content;

/// <summary>A picture of the station's roof and pumps, taken when it is first looked at.</summary>
public sealed class GasStationPhoto : Component
{
    protected override void Activated() =>
        Get<Image>()!.Sprite = Pictures.Of(
            FuelStationModels.Roof.Model,
            new(900, 400)
            {
                Icon = "fuel",
                Turn = 20,
                Above = 6,
                Paint = Palette.Blue.Color,
            }
        );
}
