using Quarrymoor.Model.Backend;

namespace Quarrymoor.Client.Backend;

/// <summary>A link of the chain that every answer passes: errors first, then the commands of the backend.</summary>
public abstract class ResponseDataHandler
{
    private ResponseDataHandler? _successor;

    public void SetSuccessor(ResponseDataHandler successor) => _successor = successor;

    public abstract void HandleResponseData(ResponseData responseData);

    protected void PassOn(ResponseData responseData) => _successor?.HandleResponseData(responseData);
}
