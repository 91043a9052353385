/*
 * Puts one mistake at a time into a small light plan and checks that LightBuilder.Build reports it
 * with the right file and line. An empty finding stands for a plan that must pass.
 */
using Quarrymoor.Content.Builder;
using Xunit;

namespace Quarrymoor.Rules.Content;

public sealed class LightBuilderTests
{
    /// <summary>In plain words, and with the line where it is mended.</summary>
    [Theory]
    [InlineData("\"ID\": 2", "\"ID\": 2", "")]
    [InlineData("\"ID\": 2", "\"ID\": 1", "7 one of its numbers stands twice")]
    [InlineData("\"ID\": 2", "\"ID\": 5", "7 only 4 colours have a place")]
    [InlineData("Below", "Above", "4 another category is called so")]
    [InlineData("MainLightAngle", "MainLightAngel", "2 MainLightAngel")]
    public void FindsWhatIsWrongWithALight(string text, string instead, string finding)
    {
        var findings = new Findings();
        LightBuilder.Build(
            new Dictionary<string, string>
            {
                ["dawn"] = """
                {
                  "MainLightAngle": 20,
                  "Palette": { "CategoryIDs": [
                    { "CategoryName": "Above",
                      "IDList": [{ "ID": 1 }]
                    },
                    { "CategoryName": "Below", "IDList": [{ "ID": 2 }] }
                  ] }
                }
                """.Replace(text, instead),
            },
            findings
        );
        var all = findings.All.Select(static f => (Where: f.File, What: $"{f.Line} {f.Text}")).ToList();
        if (finding == "")
        {
            Assert.Empty(all);
            return;
        }
        // finding[2..] drops the digit of the line and the space after it, so the rows have to
        // name a line below 10. Other findings may stand beside the one looked for.
        Assert.Contains(all, f =>
            f.Where == "Content/light/dawn.json"
            && f.What.StartsWith(finding.Split(' ')[0], StringComparison.Ordinal)
            && f.What.Contains(finding[2..], StringComparison.Ordinal)
        );
    }
}
