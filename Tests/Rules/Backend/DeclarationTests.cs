/*
 * Gives four command classes to BackendCommandDeclaration.Read and checks that one is registered
 * while each of the others is left out with a line in the log. The commands are never executed, so
 * their bodies are empty; only their attribute, their data type and their place in the list
 * matter.
 */
using Quarrymoor.Model;
using Quarrymoor.Model.Backend;
using Quarrymoor.Model.Framework;
using Xunit;

namespace Quarrymoor.Rules.Backend;

public sealed class DeclarationTests
{
    /// <summary>
    /// Shared by two commands below, which is what makes the later one fail.
    /// </summary>
    private sealed record Rain : ICommandData;

    private sealed record Hail : ICommandData;

    [BackendCommand("Weather:Rain")]
    private sealed class RainCommand : BackendCommandBase<GameModelContext, Rain>
    {
        protected override void Execute(Rain data) { }
    }

    /// <summary>
    /// Well declared in itself, with a name of its own; it is skipped only because RainCommand has
    /// taken the data type before it.
    /// </summary>
    [BackendCommand("Weather:Drizzle")]
    private sealed class DrizzleCommand : BackendCommandBase<GameModelContext, Rain>
    {
        protected override void Execute(Rain data) { }
    }

    /// <summary>
    /// Has a data type that no other command uses, so the missing attribute is the only reason to
    /// skip it.
    /// </summary>
    private sealed class ForgottenCommand : BackendCommandBase<GameModelContext, Hail>
    {
        protected override void Execute(Hail data) { }
    }

    /// <summary>
    /// Implements the interface directly, without the generic base class, so nothing tells which
    /// data it takes.
    /// </summary>
    [BackendCommand("Weather:Wind")]
    private sealed class WindCommand : IBackendCommand<GameModelContext>
    {
        public void Execute(GameModelContext context, ICommandData inputData) { }
    }

    /// <summary>The game runs without them.</summary>
    [Fact]
    public void ACommandThatIsDeclaredWronglyIsNamedAndSkipped()
    {
        var notes = new Notes();
        // Must come before Read, since the lines expected below are written while it runs.
        Log.Use(notes);
        // The order counts twice: of two commands with the same data the first stays, and the log
        // lines follow the list.
        var all = BackendCommandDeclaration.Read([
            typeof(ForgottenCommand),
            typeof(RainCommand),
            typeof(WindCommand),
            typeof(DrizzleCommand),
        ]);
        Assert.Equal(["Weather:Rain"], all.Keys);
        Assert.Equal(
            [
                "[CommandsExecutor] Class 'ForgottenCommand' has no BackendCommand attribute!",
                "[CommandsExecutor] Backend command 'WindCommand' has no envelope data type!",
                "[CommandsExecutor] Failed to add backend command 'DrizzleCommand' with data type 'Rain'! "
                    + "Data type already registered with command 'RainCommand'!",
            ],
            notes.Lines
        );
    }
}
