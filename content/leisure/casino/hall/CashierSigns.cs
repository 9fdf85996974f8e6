namespace Quarnby.Content;

/// <summary>Writes on the cashier's cage what is given away, whether today's gift has come, and what the player has.</summary>
internal sealed class CashierSigns : Component
{
    private const float Front = HallFurniture.CageDepth + 0.03f;

    private Label _offer = null!,
        _today = null!;

    protected override void Started()
    {
        _offer = Field(3.22f, 3.9f, 0.46f, CasinoLook.Lettering);
        _today = Field(2.75f, 3.9f, 0.3f, Color.White);
        Field(0.62f, 2, 0.36f, CasinoLook.Lettering).Add<ChipsBalanceText>(static balance => balance.withLabel = true);
        Listen(CasinoManager.Instance?.OnChanged, Write);
        Listen(GameClock.OnTimeVerified, Write);
        Listen(LocalizationManager.OnLanguageChanged, Write);
        Write();
    }

    private Label Field(float y, float width, float height, Color color) =>
        new Sign("", new(0, y, Front), width, height) { IsLiteral = true, Color = color }.Write(Node);

    private void Write()
    {
        if (CasinoManager.Instance is not { } casino)
            return;
        _offer.Text = Loc.Get("casino_sign_daily_fmt", CasinoManager.FormatChips(casino.DailyChips));
        _today.Text =
            casino.DailyChipsGrantedToday ? Loc.Get("casino_sign_granted")
            : casino.GiftWaitsForClock ? Loc.Get("casino_sign_offline")
            : "";
    }
}
