namespace Quarnby;

/// <summary>Brake lights, reverse lights and indicators of a car in the traffic. Its head and tail lamps follow the daylight by themselves.</summary>
public sealed class TrafficLamps : Component
{
    private const float BlinksPerSecond = 1.5f;

    public ModelRenderer[] Brakes = [];
    public ModelRenderer[] Reverse = [];
    public ModelRenderer[] Left = [];
    public ModelRenderer[] Right = [];

    /// <param name="turning">−1 left, 1 right.</param>
    public void Show(bool brakes, bool reverse, int turning, bool hazard)
    {
        var blinks = ((Time.Now * BlinksPerSecond) + (Node.Id * 0.37)) % 1 < 0.5;
        Switch(Brakes, brakes);
        Switch(Reverse, reverse);
        Switch(Left, blinks && (hazard || turning < 0));
        Switch(Right, blinks && (hazard || turning > 0));
    }

    private static void Switch(ModelRenderer[] lamps, bool on)
    {
        foreach (var lamp in lamps)
            lamp.IsEnabled = on;
    }
}
