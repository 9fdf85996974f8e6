namespace Quarnby.Content;

/// <summary>Shows the pick-up that the dealer sells for chips, and its price.</summary>
internal sealed class PrizePoster : Component
{
    private const float Front = 0.09f;

    private Label? _price;

    protected override void Started()
    {
        if (!GraphicsSettings.CanDraw)
            return;
        var prize = ClassicPickupModel.Vehicle;
        new Sign("vehicle_classic_pickup_name", new(0, 0.92f, Front), 2.8f, 0.36f) { Color = CasinoLook.Lettering }.PutOn(Node);
        _price = new Sign("", new(0, -0.95f, Front), 2.8f, 0.28f) { IsLiteral = true }.Write(Node);
        var picture = Elements.Picture(0, 0).Fill();
        picture.Sprite = Pictures.Of(
            prize.Whole,
            new(640, 352)
            {
                Paint = prize.FactoryColor,
                Turn = 55,
                Above = 10,
            }
        );
        new Sign("", new(0, 0, Front), 2.8f, 1.54f) { IsLiteral = true }
            .Write(Node)
            .Holding(picture);
        Listen(LocalizationManager.OnLanguageChanged, Write);
        Write();
    }

    private void Write() =>
        _price!.Text = Loc.Get(
            "casino_sign_prize_fmt",
            CasinoManager.FormatChips(GarageManager.Instance?.GetVehicleData(ClassicPickupModel.Vehicle.Name)?.price ?? 0)
        );
}
