namespace Quarnby;

/// <summary>Rises, fades and destroys itself.</summary>
public sealed class ExpGainPopup : Widget
{
    public Label text = null!;
    public AlphaGroup canvasGroup = null!;
    public float lifetime = 0.8f;
    public float moveUpDistance = 40;

    private Vector2 _startPos;
    private float _age;

    protected override void Frame()
    {
        if (_age >= lifetime)
        {
            Node.Destroy();
            return;
        }
        _age += Time.Delta;
        var share = Maths.Clamp01(_age / lifetime);
        Node.Rect.Position = _startPos + new Vector2(0, moveUpDistance * share);
        canvasGroup.Alpha = 1 - share;
    }

    public void Init(int amount) => (_startPos, text.Text) = (Node.Rect.Position, $"+{amount} EXP");
}
