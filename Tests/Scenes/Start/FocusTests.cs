/*
 * Checks that losing and regaining the focus sends exactly one command, Game:WakeUp. The recorder
 * is injected after Enter, so what the start sends is not counted.
 */
using Quarrymoor.Engine;
using Quarrymoor.Model.Framework;
using Xunit;

namespace Quarrymoor.Scenes.Start;

public sealed class FocusTests
{
    private sealed class Commands : INetworkCommandProcessor
    {
        public readonly List<string?> Sent = [];

        public void Process(ICommandInputData input, ICommandOutputData output, CommandAttribute attribute) =>
            Sent.Add(attribute.CommandName);
    }

    [Fact]
    public void TheBackendHearsOfAPlayerWhoComesBack()
    {
        using var game = new Playing();
        game.Enter();
        var commands = new Commands();
        game.Presentation.GameModelContext.InjectNetworkProcessor(commands);
        game.Host.Get<Application>().Focus(false);
        // Lets the loss of focus take effect before the return, which gets a step of its own.
        game.Run.Step();
        game.Host.Get<Application>().Focus(true);
        game.Run.Step();
        Assert.Equal(["Game:WakeUp"], commands.Sent);
    }
}
