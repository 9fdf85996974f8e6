namespace Quarnby;

/// <summary>One look of a <see cref="FtuePulse"/>. Lengths are units, periods seconds, angles degrees.</summary>
public sealed class FtueHighlightStyle
{
    public enum FrameShape
    {
        /// <summary>Round about what is small and nearly square.</summary>
        Auto = 0,
        RoundedRect = 1,
        Pill = 2,
    }

    public enum PointerSide
    {
        /// <summary>Towards the middle of the screen.</summary>
        Auto = 0,
        Top = 1,
        Bottom = 2,
        Left = 3,
        Right = 4,
    }

    private static readonly Color Gold = new(1, 0.82f, 0.25f);

    public string description = "";

    public bool scalePulse;
    public float scaleAmount;
    public float scalePeriod;
    public Ease scaleEase;

    public bool frame;
    public FrameShape frameShape;
    public Color frameColor;
    public float frameThickness;
    public float framePadding;
    public float frameCornerRadius;
    public float frameSoftness;
    public Sprite? frameSprite;
    public bool frameBlink;
    public float frameMinAlpha;
    public float frameBlinkPeriod;

    public bool ripple;
    public Color rippleColor;
    public int rippleCount;
    public float rippleScale;
    public float ripplePeriod;
    public float rippleAlpha;

    public bool pointer;
    public Sprite? pointerSprite;
    public Color pointerColor;
    public float pointerSize;
    public PointerSide pointerSide;
    public float pointerGap;
    public float pointerBob;
    public float pointerPeriod;
    public float pointerRotation;

    public bool nudge;
    public float nudgeAngle;
    public float nudgeDuration;
    public float nudgeInterval;

    public bool alphaBlink;
    public float alphaBlinkMin;
    public float alphaBlinkPeriod;

    public bool legacyOutline;
    public Color legacyOutlineColor;
    public Vector2 legacyOutlineDistance;
    public float legacyOutlineMinAlpha;
    public float legacyOutlinePeriod;

    public static Signal<FtueHighlightStyle> Changed { get; } = new();

    private static readonly Dictionary<FtueHighlightPreset, FtueHighlightStyle> BuiltIns = [];

    public FtueHighlightStyle(FtueHighlightPreset preset = FtueHighlightPreset.PanelButton) => ApplyPreset(preset);

    [AtStart(StartStage.Earliest)]
    private static void Reset()
    {
        BuiltIns.Clear();
    }

    public static FtueHighlightStyle BuiltIn(FtueHighlightKind kind)
    {
        var preset = kind switch
        {
            FtueHighlightKind.Text => FtueHighlightPreset.Text,
            FtueHighlightKind.Frame => FtueHighlightPreset.Frame,
            _ => FtueHighlightPreset.PanelButton,
        };
        return BuiltIns.GetValueOrDefault(preset) ?? (BuiltIns[preset] = new(preset));
    }

    /// <summary>After an edit: the highlights that show this style are built anew.</summary>
    public void NotifyChanged() => Changed.Raise(this);

    public void ApplyPreset(FtueHighlightPreset preset)
    {
        ResetFields();
        switch (preset)
        {
            case FtueHighlightPreset.PanelButton:
                description = "Кнопка в окне: пульс + мигающая рамка, ярче на пике пульса.";
                break;
            case FtueHighlightPreset.HudButton:
                description = "Круглая кнопка HUD (Сесть, взаимодействие, бег): кольцо + волна «нажми сюда» + лёгкий пульс.";
                (frameShape, frameSoftness, frameMinAlpha) = (FrameShape.Pill, 0.3f, 0.6f);
                (frameThickness, framePadding, frameBlinkPeriod) = (4, 4, 1.6f);
                (scaleAmount, scalePeriod, ripple) = (0.035f, 1.6f, true);
                break;
            case FtueHighlightPreset.Frame:
                description = "Карточка / строка / счётчик: только мигающая рамка, внутри края (маска скролла не режет).";
                KeepFrameInside();
                (frameSoftness, frameMinAlpha) = (0.3f, 0.25f);
                break;
            case FtueHighlightPreset.FrameStatic:
                description = "Рамка без мигания и пульса — спокойный вариант.";
                KeepFrameInside();
                (frameSoftness, frameBlink) = (0.2f, false);
                break;
            case FtueHighlightPreset.Text:
                description = "Надпись: мигает прозрачностью (как заголовок «Задания» в финале).";
                (scalePulse, frame, alphaBlink) = (false, false, true);
                break;
            case FtueHighlightPreset.Pointer:
                description = "Стрелка у элемента качается к нему + лёгкий пульс. Свой палец — pointerSprite.";
                (frame, pointer, scaleAmount) = (false, true, 0.03f);
                break;
            case FtueHighlightPreset.Nudge:
                description = "Элемент раз в 2 с вздрагивает поворотом, вокруг — спокойная рамка.";
                (scalePulse, nudge) = (false, true);
                (frameBlink, frameSoftness) = (false, 0.3f);
                break;
            case FtueHighlightPreset.PulseOnly:
                description = "Только пульс масштаба, без рамки.";
                (frame, scaleAmount, scalePeriod) = (false, 0.07f, 0.8f);
                break;
            case FtueHighlightPreset.Legacy:
                description = "Как было до 2026-09-28: пульс +7% и жёлтый UI Outline (4 смещённые копии графики).";
                (frame, scaleAmount, scalePeriod) = (false, 0.07f, 0.8f);
                legacyOutline = true;
                break;
        }
    }

    /// <summary>A list's mask doesn't cut off such a frame.</summary>
    private void KeepFrameInside()
    {
        (scalePulse, frameShape) = (false, FrameShape.RoundedRect);
        (frameThickness, framePadding, frameCornerRadius) = (4, -2, 14);
    }

    private void ResetFields()
    {
        description = "";
        scalePulse = true;
        scaleAmount = 0.05f;
        scalePeriod = 1;
        scaleEase = Ease.InOutSine;
        frame = true;
        frameShape = FrameShape.Auto;
        frameColor = Gold;
        frameThickness = 5;
        framePadding = 5;
        frameCornerRadius = 18;
        frameSoftness = 0.4f;
        frameSprite = null;
        frameBlink = true;
        frameMinAlpha = 0.3f;
        frameBlinkPeriod = 1;
        ripple = false;
        rippleColor = Gold;
        rippleCount = 2;
        rippleScale = 1.45f;
        ripplePeriod = 1.6f;
        rippleAlpha = 0.8f;
        pointer = false;
        pointerSprite = null;
        pointerColor = Gold;
        pointerSize = 56;
        pointerSide = PointerSide.Auto;
        pointerGap = 6;
        pointerBob = 14;
        pointerPeriod = 0.7f;
        pointerRotation = 0;
        nudge = false;
        nudgeAngle = 10;
        nudgeDuration = 0.5f;
        nudgeInterval = 2;
        alphaBlink = false;
        alphaBlinkMin = 0.25f;
        alphaBlinkPeriod = 0.9f;
        legacyOutline = false;
        legacyOutlineColor = new(1, 0.82f, 0.2f);
        legacyOutlineDistance = new(4);
        legacyOutlineMinAlpha = 0.25f;
        legacyOutlinePeriod = 0.8f;
    }
}
