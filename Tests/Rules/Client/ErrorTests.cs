/*
 * Checks what the player sees and what the client does when the backend reports a failure. Both
 * tests pass a ready-made response to HandleResponseData, so no server is involved, and read the
 * outcome from Office: the texts shown, the current button, the restarts and the stored secrets.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Backend;
using Quarrymoor.Rules.Backend;
using Xunit;

namespace Quarrymoor.Rules.Client;

public sealed class ErrorTests
{
    /// <summary>Once the game begins anew; then it goes on, whatever the backend says.</summary>
    [Fact]
    public void WhatTheBackendRefusesIsHeardOnce()
    {
        using var office = new Office("");
        var notes = new Notes();
        Model.Framework.Log.Use(notes);
        // Hear(null) passes a null array and Hear() an empty one; neither may show a message.
        void Hear(params string[]? refused) =>
            office.Main.ThornBackend.HandleResponseData(
                new CommandResponseData
                {
                    Success = true,
                    Data = new() { Refused = refused },
                }
            );
        Hear(null);
        Hear();
        Assert.Empty(office.Shown);
        Hear("Location:OpenChest");
        Assert.Equal("ERROR_REFUSED [SPEECH_NEXT]", Assert.Single(office.Shown));
        office.Button!();
        // The same refusal after the button was pressed goes to the log alone: still one message
        // and one restart.
        Hear("Location:OpenChest");
        Assert.Single(office.Shown);
        Assert.Equal(1, office.Restarts);
        Assert.EndsWith("refused again: Location:OpenChest", notes.Lines[^1]);
    }

    /// <summary>
    /// Texts with parentheses came through ShowError, which gets the first eight characters of the
    /// request id: "0123456789" becomes "01234567", "abc" stays whole and null leaves "()". Codes 7
    /// and 0 have no text of their own, so the backend's message "Sorry." is shown.
    /// </summary>
    [Theory]
    [InlineData(2, "0123456789", "GUI026 [GUI004]")]
    [InlineData(3, "", "GUI026 [GUI004]")]
    [InlineData(4, "", "GUI027 [GUI003]")]
    [InlineData(5, "", "GUI028 [GUI004]")]
    [InlineData(11, "", "GUI031 [GUI004]")]
    [InlineData(12, "", "GUI032 [GUI004]")]
    [InlineData(100, "0123456789", "ERROR_BACKEND (01234567) [GUI004]")]
    [InlineData(103, "", "ERROR_NOT_PROVEN [GUI004]")]
    [InlineData(110, "", "ERROR_DISK_FULL [GUI004]")]
    [InlineData(112, "", "ERROR_SAVES_RESTORED [SPEECH_NEXT]")]
    [InlineData(3001, "", "GUI029 [GUI004]")]
    [InlineData(3002, "", "GUI030 [GUI004]")]
    [InlineData(7, "0123456789", "Sorry. (01234567) [GUI004]")]
    [InlineData(0, "abc", "Sorry. (abc) [GUI004]")]
    [InlineData(0, null, "Sorry. () [GUI004]")]
    public void EveryFailureHasItsMessage(long code, string? request, string shown)
    {
        using var office = new Office("");
        var opened = new List<string>();
        office.Host.Get<Application>().AddressOpened += opened.Add;
        office.Secrets.Set("RememberMeToken", "token");
        office.Main.ThornBackend.HandleResponseData(new() { RequestId = request, Error = new("Sorry.", "why", code, null, 0) });
        Assert.Equal(shown, Assert.Single(office.Shown));
        // Code 2 alone among these cases drops the remembered token; after the others the next
        // start can still log in with it.
        Assert.Equal(code != 2, office.Secrets.Has("RememberMeToken"));
        office.Button!();
        // Code 4 opens the store address instead of restarting.
        Assert.Equal(code == 4 ? (0, "store://details?id=quarrymoor") : (1, ""), (office.Restarts, string.Concat(opened)));
        if (code == 4)
            Assert.Equal([shown, shown], office.Shown); // whoever comes back from the store still reads it
    }
}
