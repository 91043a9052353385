namespace Quarrymoor.Content.Builder;

/// <summary>The texts of a language: a line each, the key, "*#*" and the text.</summary>
public static class TextFile
{
    private const string Separator = "*#*";

    public static IReadOnlySet<string> Keys(string file, Findings findings)
    {
        var keys = new HashSet<string>();
        string name = $"Content/texts/{Path.GetFileName(file)}";
        int line = 0;
        foreach (string text in File.ReadLines(file))
        {
            line++;
            if (text == "")
                continue;
            int end = text.IndexOf(Separator, StringComparison.Ordinal);
            if (end <= 0)
                findings.Error(name, line, $"A text is written as KEY{Separator}text.");
            else if (!keys.Add(text[..end]))
                findings.Error(name, line, $"{text[..end]} stands here twice.");
        }
        return keys;
    }
}
