/*
 * Checks how the number and choice widgets step, without starting the sandbox. Each test adds one
 * widget to an empty host, sets its handle, steps it with AddValue or SubValue and reads the value
 * at once, with no time run in between. Rounding is checked apart from that, on the static method.
 */
using Quarrymoor.Engine;
using Quarrymoor.Game.Sandbox.Widgets;
using Xunit;

namespace Quarrymoor.Scenes.Sandbox;

/// <summary>Numbers that are stepped: over their ends, over zero, and round in a circle.</summary>
public sealed class WidgetTests : IDisposable
{
    private readonly HeadlessHost _run = new();

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// The rule switches on one flag, and only the sign of the way counts. A loop stops at its end
    /// first: 9.5 goes to 10, and only a further step leads to 0. Without a flag the ends do not
    /// hold, so 10 goes to 11. NeedToWrite must be set even where the limit leaves the value at 10.
    /// </summary>
    [Theory]
    [InlineData("limits", 0, 10, 1, 10, 1, 10)]
    [InlineData("limits", 0, 10, 1, 9.5, 1, 10)]
    [InlineData("limits", 0, 10, 1, .5, -1, 0)]
    [InlineData("loops", 0, 10, 1, 9.5, 1, 10)]
    [InlineData("loops", 0, 10, 1, 10, 1, 0)]
    [InlineData("loops", 0, 10, 1, 0, -1, 10)]
    [InlineData("no zero", -10, 10, 1, 1, -1, -1)]
    [InlineData("no zero", -10, 10, 1, -1, 1, 1)]
    [InlineData("", 0, 10, 1, 10, 1, 11)]
    public void ANumberIsStepped(string rule, float least, float most, float step, float from, int way, float to)
    {
        var number = _run.Host.Root.Add<UIParameterFloat>(n =>
        {
            n.Value = from;
            n.Handle.MinValue = least;
            n.Handle.MaxValue = most;
            n.Handle.Step = step;
            n.Handle.UseMinMaxValues = rule == "limits";
            n.Handle.LoopValue = rule == "loops";
            n.Handle.IgnoreZero = rule == "no zero";
        });
        if (way > 0)
            number.AddValue();
        else
            number.SubValue();
        Assert.Equal((to, true), (number.Value, number.NeedToWrite));
    }

    /// <summary>
    /// The sign of the step picks the direction, and the handle gets its size. From -2 a step of 2
    /// would land on 0, so it goes on by one to 1, not by another 2.
    /// </summary>
    [Theory, InlineData(-2, 2, 1), InlineData(2, -2, -1)]
    public void AWholeNumberStepsOverZeroByOneMore(int from, int step, int to)
    {
        var number = _run.Host.Root.Add<UIParameterInt>(n =>
        {
            n.Value = from;
            n.Handle.Step = Math.Abs(step);
            n.Handle.MinValue = -10;
            n.Handle.IgnoreZero = true;
        });
        if (step > 0)
            number.AddValue();
        else
            number.SubValue();
        Assert.Equal(to, number.Value);
    }

    /// <summary>
    /// A half goes to the even digit: .25 to .2 but .35 to .4. With 5 decimals the number comes
    /// back unrounded, sixth digit included.
    /// </summary>
    [
        Theory,
        InlineData(.35f, 1, .4f),
        InlineData(.25f, 1, .2f),
        InlineData(.125f, 2, .12f),
        InlineData(.375f, 2, .38f),
        InlineData(.123456f, 5, .123456f)
    ]
    public void HalvesGoToTheEvenDigit(float value, int decimals, float shown) =>
        Assert.Equal(shown, UIParameterFloat.ClampToDecimals(value, decimals));

    [Fact]
    public void AChoiceStaysAmongItsNames()
    {
        var choice = _run.Host.Root.Add<UIParameterEnum>(c => c.Handle.EnumStrings.AddRange(["one", "two"]));
        for (int i = 0; i < 3; i++)
            choice.AddValue();
        Assert.Equal(1, choice.Value);
        for (int i = 0; i < 3; i++)
            choice.SubValue();
        Assert.Equal(0, choice.Value);
    }
}
