using Quarrymoor.Model.Surveys;
using Xunit;

namespace Quarrymoor.Rules.Backend;

public sealed class SurveyTests
{
    private const string Row = "INSERT INTO survey (id, title_loca_key, auto_present_limit) VALUES (4, 'POPUP_SURVEY', 2);";

    /// <summary>Only somebody who runs the game and has a page asks anything, and asks each player once.</summary>
    [Theory, InlineData("", false), InlineData("https://example.org/ask", true)]
    public async Task APlayerIsAskedOnceIfThereIsAPage(string page, bool isAsked)
    {
        await using var backend = new TestBackend();
        backend.ChangeContent(Row + $"UPDATE game_settings SET value = '{page}' WHERE name = 'survey_url'");
        await backend.Start();
        using (var client = new TestClient(backend.Server.ApiUrl, "device").Play())
        {
            var survey = client.Model.SurveyModelReadOnly.GetSurvey(new(4));
            Assert.Equal(isAsked ? page : null, survey?.Link);
            Assert.Equal(isAsked, client.Run(new SurveyPresentInput(new(4))));
            Assert.Equal(isAsked, client.Run(new SurveyOpenInput(new(4))));
            client.Settle();
        }
        using var again = new TestClient(backend.Server.ApiUrl, "device").Play();
        Assert.Null(again.Model.SurveyModelReadOnly.GetSurvey(new(4)));
    }
}
