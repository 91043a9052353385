// Half seen through, with a moving net of light, and foam at the banks (coordinate.x is 1 there).
#vertex
out vec3 at, shadowAt;
out float shore;
void vertex() {
  at = world(position);
  shore = coordinate.x;
  vec4 s = vec4(at, 1.);
  shadowAt = vec3(dot(_GSunMatrix0, s), dot(_GSunMatrix1, s), dot(_GSunMatrix2, s))*.5 + .5;
  place(at);
}

#fragment
uniform sampler2DShadow _GShadowMap;
in vec3 at, shadowAt;
in float shore;
void fragment() {
  float x = at.x, z = at.z, t = _GTime.x;
  float a = sin(x*3.3 + 1.3*sin(z*2.1 + t*.7) + t*.5), b = sin(z*3.9 + 1.2*sin(x*2.7 - t*.6) - t*.4);
  float sun = texture(_GShadowMap, clamp(shadowAt + vec3(a, b, 0.)*.004, 0., 1.));
  float net = 1. - smoothstep(.05, .2, abs(a + b)*.5), foam = smoothstep(.80, .86, shore + .05*sin(x*9. + t)*sin(z*8. - t));
  vec3 deep = vec3(.09, .341, .353), light = vec3(.498, .839, .714), c = mix(deep, light, .75*shore);
  pixel = vec4(sqrt(c*c + light*light*(net*(.1 + .5*sun) + .28*sun + .5*foam)), mix(.86, .7, shore));
}
