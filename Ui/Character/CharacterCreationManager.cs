/*
 * Changes the head and body of the figure in the scene of character creation. The buttons call the
 * manager, which is made on first use and kept in the context; it hands each call to the behaviour
 * that registered itself on creation. That one sets ids on the CharacterMixer and has it rebuild.
 * Until a behaviour has registered, a click does nothing.
 */
using Quarrymoor.Client.Framework;
using Quarrymoor.World;
using Quarrymoor.World.Character;

namespace Quarrymoor.Ui.Character;

public enum CharacterCreationPartEnum
{
    HEAD,
    BODY,
}

/// <summary>
/// Joins the buttons of the screen and whoever stands in its scene. What is chosen there is worn there, and kept nowhere.
/// </summary>
public sealed class CharacterCreationManager
{
    public CharacterCreationManagerBehaviour? ActiveBehaviour { get; private set; }

    public void RegisterBehaviour(CharacterCreationManagerBehaviour behaviour) => ActiveBehaviour = behaviour;

    public void ChangePart(CharacterCreationPartEnum part, int offset) => ActiveBehaviour?.ChangePart(part, offset);

    public void ShuffleParts() => ActiveBehaviour?.ShuffleParts();
}

/// <summary>Dresses who stands in the scene of character creation.</summary>
public sealed class CharacterCreationManagerBehaviour : ThornEngineBehavior<PresentationContext>
{
    private CharacterMixer _characterMixer = null!;

    protected override void OnCreate()
    {
        // Fetched before registering, since calls that need the mixer may arrive from then on;
        // there has to be one below this object.
        _characterMixer = Object.GetBelow<CharacterMixer>()!;
        Context.CharacterCreationManager.RegisterBehaviour(this);
    }

    public void ChangePart(CharacterCreationPartEnum part, int offset)
    {
        var mixer = _characterMixer;
        switch (part)
        {
            case CharacterCreationPartEnum.HEAD:
                // With 5 heads, a step of 1 from id 4 gives 4 + 1 - 5 = 0, and a step of -1 from
                // id 0 gives 5 - 1 = 4.
                mixer.HeadID = CalculateNewId(mixer.HeadID, mixer.HeadCount, offset);
                break;
            case CharacterCreationPartEnum.BODY:
                mixer.BodyID = CalculateNewId(mixer.BodyID, mixer.BodyCount, offset);
                break;
            default:
                // A part added to the enum needs a case of its own above, or its arrows end here.
                throw new ArgumentOutOfRangeException(nameof(part), part, "Nobody has such a part.");
        }
        mixer.Rebuild_Character();
    }

    /// <summary>
    /// Draws both ids before the one rebuild, without regard to what is worn, so a shuffle may
    /// change nothing.
    /// </summary>
    public void ShuffleParts()
    {
        (_characterMixer.HeadID, _characterMixer.BodyID) = (
            Host.Random.Next(_characterMixer.HeadCount),
            Host.Random.Next(_characterMixer.BodyCount)
        );
        _characterMixer.Rebuild_Character();
    }

    /// <summary>Past the last comes the first.</summary>
    public static int CalculateNewId(int id, int count, int offset) =>
        id + offset < 0 ? count + offset
        : id + offset < count ? id + offset
        : id + offset - count;
}

public static class CharacterCreationContext
{
    extension(PresentationContext context)
    {
        public CharacterCreationManager CharacterCreationManager =>
            context.Find<CharacterCreationManager>() ?? context.Add(new CharacterCreationManager());
    }
}
