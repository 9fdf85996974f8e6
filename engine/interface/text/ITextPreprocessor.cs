namespace Quarnby.Engine;

/// <summary>Changes a label's characters before they are laid out; the label's own text stays as it is.</summary>
public interface ITextPreprocessor
{
    string PreprocessText(string text);
}
